/*
 * Prints a company register as a PDF, either just to read or to be filed under a reference. For
 * filing, the PDF is made on a read call with the next reference printed in it, and the reference
 * is taken later, on the change call. The version of the book is compared in between, since the
 * printed reference was read before it was taken.
 */
import { todayBd } from '../../../model/dates'
import { bookView } from '../../../model/secretarial/book-view'
import { paperDate } from '../../../model/secretarial/phrases'
import { registerPaper } from '../../../model/secretarial/register-paper'
import { REGISTERS } from '../../../model/secretarial/registers'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { type ReceivedFile, receiveFile } from '../../kernel/files/receive-file'
import { paperPdf } from '../../kernel/pdf/paper-pdf'
import { Outdated, refuse } from '../../kernel/refusal'
import { illustratedBook } from '../book/company-book'
import { filePaper } from '../papers/file-paper'
import { nextReferences, takeReferences } from '../papers/references'
import { bookVersion } from './write-papers'

interface WrittenRegister {
  title: string
  file: ReceivedFile
  version: number
}

/** A register as it stands today. */
export async function writeRegister(call: ReadCall, key: string): Promise<WrittenRegister> {
  // Read first, because printing and receiving the file are awaited and the book can change during
  // them.
  const version = bookVersion(call)
  const title = `${registerOf(key).name} as at ${paperDate(todayBd(call.now))}`
  const [{ ref = '' } = {}] = nextReferences(call, ['REG'])
  return { title, file: await receiveFile(call, await printRegister(call, key, title, ref)), version }
}

/** Without a reference, for whoever only wants to read it. */
export function printRegister(call: ReadCall, key: string, title: string = registerOf(key).name, ref = '') {
  // An unknown key is refused here even when the caller brings a title of its own, since
  // registerOf is asked again for the paper.
  const view = bookView(illustratedBook(call), todayBd(call.now))
  return paperPdf(registerPaper(view, registerOf(key).key, ref), title, call.now)
}

const registerOf = (key: string) =>
  REGISTERS.find(register => register.key === key) ?? refuse('There is no such register.', 'notfound')

export function fileRegister(call: ChangeCall, { title, file, version }: WrittenRegister) {
  if (version !== bookVersion(call)) throw new Outdated()
  // Recorded with the same title that the PDF carries, and only after the version check, so an
  // outdated register uses up no reference.
  const [ref = ''] = takeReferences(call, [{ code: 'REG', title }])
  filePaper(call, { kind: 'register', title, ref, section: 'Registers', date: todayBd(call.now) }, file)
  return { ref }
}
