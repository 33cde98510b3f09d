/*
 * Files the papers that were written for an event, and sends those that need signatures out to be
 * signed. References come first, because they are already part of the written papers and have to
 * match the ones taken now. Each paper is then filed, and a request to sign is tied to it where it
 * has signers.
 */
import { folderOf, sectionOf } from '../../../model/secretarial/folder'
import type { IssueResult } from '../../../model/secretarial/methods'
import type { ChangeCall } from '../../kernel/call'
import { Outdated } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { createSignRequest } from '../../signing'
import type { StoredEvent } from '../book/records'
import { eventLink } from '../papers/event-link'
import { documentTitle, filePaper } from '../papers/file-paper'
import { FILED_AS, Papers } from '../papers/papers'
import { CODES, takeReferences } from '../papers/references'
import type { Written } from './write-papers'

/** Files an event's papers under the references they were written with, and asks the others to sign. */
export function fileWritten(
  call: ChangeCall,
  event: Rec<StoredEvent>,
  written: Written[],
): Pick<IssueResult, 'docs' | 'asked'> {
  const code = CODES[event.kind]
  // Papers that keep their reference take no new one.
  const numbered = written.filter(({ keepsRef }) => !keepsRef)
  const refs = takeReferences(
    call,
    numbered.map(({ title }) => ({ code, title })),
  )
  // If other papers took references since these were written, the numbers no longer agree.
  // Stopping here keeps a paper from being filed under another reference than it was written with.
  if (numbered.some(({ ref }, place) => ref !== refs[place])) throw new Outdated()
  const docs = written.map(paper => {
    const { key, kind, title, ref, date, category, file } = paper
    const section = sectionOf(kind, category)
    const { id } = filePaper(call, { event, kind, title, ref, section, date }, file)
    const isOut = paper.signers.length > 0
    if (isOut) askToSign(call, event, id, paper)
    return { id, key, title, kind, folder: folderOf({ date, section }), isOut }
  })
  // Counts the papers that went out, not the people asked: one paper with three signers counts
  // once.
  return { docs, asked: docs.filter(({ isOut }) => isOut).length }
}

/** The signed copy takes the place of the one that awaits the signatures. */
function askToSign(
  call: ChangeCall,
  event: Rec<StoredEvent>,
  id: string,
  { page, signers, inInk, title, ref, kind, date }: Written,
) {
  // Carries the id of the paper filed just before, which is how the signed copy finds its place.
  const filing = { id, title: documentTitle({ title, ref }), type: FILED_AS[kind], issued: date }
  const request = createSignRequest(call, {
    paper: page,
    signers,
    inInk,
    title,
    ref,
    filing: { ...filing, personId: '', module: 'cosec' },
    link: eventLink(event),
  })
  // Noted on the paper, so that it leads to its request.
  call.records(Papers).change(id, { request })
}
