import { todayBd } from '../../../model/dates'
import type { Paper } from '../../../model/papers/paper'
import type { BookPaper } from '../../../model/secretarial/book'
import type { LetterCategory } from '../../../model/secretarial/decision'
import type { IssueLook } from '../../../model/secretarial/methods'
import { planSignatures } from '../../../model/signing/plan-signatures'
import type { ReadCall } from '../../kernel/call'
import { Details } from '../../kernel/company-details'
import { type ReceivedFile, receiveFile } from '../../kernel/files/receive-file'
import { paperPdf } from '../../kernel/pdf/paper-pdf'
import { refuse } from '../../kernel/refusal'
import { everyone } from '../../people'
import { ownPicture } from '../../signing'
import { BOOK_RECORDS } from '../book/records'
import { PaperNumbers } from '../papers/references'

/** A paper to be written, under the reference that it will have. */
export interface ToWrite extends Pick<BookPaper, 'kind' | 'title' | 'ref' | 'date'> {
  key: string
  category?: LetterCategory | '' | undefined
  /** replaces a withdrawn one, whose reference it has */
  keepsRef?: boolean | undefined
  /** who signs it in ink, by name */
  inInk: string[]
  /** only when its turn comes: a hundred at once would hold up others */
  draw(): Paper
}

export interface Written extends Omit<ToWrite, 'draw'> {
  file: ReceivedFile
  /** whoever issues it signed it, or has no place on it */
  isSigned: boolean
  /** for the others to sign, and who they are */
  page: Paper
  signers: string[]
}

/** Writes them one after the other; whoever issues them signs at once where they have a place. */
export async function writePapers(
  call: ReadCall,
  papers: ToWrite[],
  { asks }: IssueLook,
): Promise<Written[]> {
  const filer = {
    id: call.me.id,
    signature: ownPicture(call),
    today: todayBd(call.now),
    asks,
    nameOf: everyone(call).nameOf,
  }
  const written: Written[] = []
  for (const { draw, ...paper } of papers) {
    const { shown, lacksSignature, ...plan } = planSignatures(draw(), filer)
    if (lacksSignature) refuse('Set up your signature under Who signs, so it goes on as you issue.')
    const file = await receiveFile(call, await paperPdf(shown, paper.title, call.now))
    written.push({ ...paper, ...plan, file })
  }
  return written
}

const WRITTEN_FROM = [...BOOK_RECORDS, Details, PaperNumbers]

/** Grows with every change of what papers are written from. */
export const bookVersion = ({ company }: ReadCall) =>
  Math.max(...WRITTEN_FROM.map(kind => company.lastWrite(kind)))
