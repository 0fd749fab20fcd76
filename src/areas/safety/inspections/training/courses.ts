/** A training course; its list leaves out what it teaches. */
export interface Course {
  id: string
  trainName: string
  trainTypeName?: string
  /** A picture, in base64. */
  uploadImg?: string
  auditTime?: string
  /** Minutes. */
  duration?: number
  chaptersNumber?: number
  /** With the server's markup. */
  trainDescribe?: string
  chapters?: Chapter[]
}

export interface Chapter {
  chapterName?: string
  sourceMaterialId: string
}

/** What a chapter is learnt from. */
export interface Material {
  /** 1 a picture, 2 a document, else a film. */
  sourceMaterialType?: number | string
  /** Its address, whole or from the safety server on. */
  uploadFileName?: string
}
