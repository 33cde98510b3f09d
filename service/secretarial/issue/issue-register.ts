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
import { checkKeepsBook } from '../rights'
import { bookVersion } from './write-papers'

interface WrittenRegister {
  title: string
  file: ReceivedFile
  version: number
}

/** A register as it stands today. */
export async function writeRegister(call: ReadCall, key: string): Promise<WrittenRegister> {
  checkKeepsBook(call)
  const version = bookVersion(call)
  const register = REGISTERS.find(one => one.key === key) ?? refuse('There is no such register.', 'notfound')
  const today = todayBd(call.now)
  const title = `${register.name} as at ${paperDate(today)}`
  const [{ ref = '' } = {}] = nextReferences(call, ['REG'])
  const paper = registerPaper(bookView(illustratedBook(call), today), register.key, ref)
  return { title, file: await receiveFile(call, await paperPdf(paper, title, call.now)), version }
}

export function fileRegister(call: ChangeCall, { title, file, version }: WrittenRegister) {
  if (version !== bookVersion(call)) throw new Outdated()
  const [ref = ''] = takeReferences(call, [{ code: 'REG', title }])
  filePaper(call, { kind: 'register', title, ref, section: 'Registers', date: todayBd(call.now) }, file)
  return { ref }
}
