import type { PhotoOptions } from '@/ui/files/photos'
import { type Recognised, recognised, recognisedWithKind, type RecognitionReply } from './recognition'
import { templates, type Templates, toldTemplates } from './templates'

interface Wallet {
  /** The first part of its actions' names. */
  actions: string
  /** How the names of its pages begin. */
  pages: string
  templates: Templates
  recognised: (reply: RecognitionReply, billTypeCode: string, invoiceName: string) => Recognised
  /** How a photo is sent. */
  shape: PhotoOptions['shape']
}

/** The server's menu gives an employee one of two wallets. */
export const wallets = {
  /** The employee says which kind of invoice he photographs. A VAT invoice has goods lines. */
  chosen: { actions: 'ocr', pages: '', templates, recognised, shape: 'original' },
  /** The server recognises the kind. An invoice that is part of an expense claim can only be read. */
  told: {
    actions: 'pxmOcr',
    pages: 'pxm_',
    templates: toldTemplates,
    recognised: recognisedWithKind,
    shape: { longest: 1200 },
  },
} satisfies Record<string, Wallet>
export type WalletName = keyof typeof wallets
export const walletOf = (name: WalletName): Wallet => wallets[name]
