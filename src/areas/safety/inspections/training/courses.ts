/** A training course; in the list it has no description and no chapters. */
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

/** The file of a chapter. */
export interface Material {
  /** 1 a picture, 2 a document, else a film. */
  sourceMaterialType?: number | string
  /** Its URL, absolute or relative to the safety server. */
  uploadFileName?: string
}
