import { main, networkFailure, type Options } from '@/core/backends'
import { session } from '@/core/session'
import { toast } from '@/phone/dialogs'
import type { PhotoOptions } from '@/ui/files/photos'
import { type Recognised, recognised, recognisedWithKind, type RecognitionReply } from './recognition'
import type { Invoice } from './records'
import { templates, type Templates, detectedTemplates } from './templates'

interface Wallet {
  /** The prefix of its actions. */
  actions: string
  /** The prefix of its pages. */
  pages: string
  templates: Templates
  recognised: (reply: RecognitionReply, billTypeCode: string, invoiceName: string) => Recognised
  /** The size in which photos are sent. */
  shape: PhotoOptions['shape']
}

/** An employee has one of two wallets, depending on the server's menu. */
const wallets = {
  /** The employee chooses the kind of the invoice. A VAT invoice has goods lines. */
  chosen: { actions: 'ocr', pages: '', templates, recognised, shape: 'original' },
  /** The server recognises the kind of the invoice. If it is part of an expense claim, it cannot be changed. */
  detected: {
    actions: 'pxmOcr',
    pages: 'pxm_',
    templates: detectedTemplates,
    recognised: recognisedWithKind,
    shape: { longest: 1200 },
  },
} satisfies Record<string, Wallet>
export type WalletName = keyof typeof wallets
export const walletOf = (name: WalletName): Wallet => wallets[name]

/** Reads the employee's invoices of a month, such as "2026-03". */
export const readMonth = (actions: Wallet['actions'], selectDate: string, options?: Options) =>
  main.read<Invoice>(
    `${actions}/getList`,
    { empNo: session.username, selectDate },
    { method: 'POST', refusal: () => toast(networkFailure), ...options },
  )
