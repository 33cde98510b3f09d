/*
 * Turns the stored papers into what the book shows, with names in place of ids and the state of
 * signing looked up for papers that have a request.
 */
import type { BookPaper } from '../../../model/secretarial/book'
import { folderOf } from '../../../model/secretarial/folder'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { signingState } from '../../signing'
import { BookPeople } from '../book/records'
import { Papers } from './papers'

/** Every paper ever filed, also what was withdrawn. */
export function bookPapers(call: ReadCall): BookPaper[] {
  const { nameOf } = everyone(call)
  const people = call.records(BookPeople).find()
  // Turns colleagues' ids into ids of people in the book. Colleagues who aren't in it drop out, so
  // both lists may be shorter than those signingState gave.
  const inBook = (colleagues: string[]) =>
    people.flatMap(({ id, personId }) => (personId && colleagues.includes(personId) ? id : []))
  const signingOf = (request: string) => {
    const { unsigned, declined, ...state } = signingState(call, request)
    return { ...state, unsigned: inBook(unsigned), declined: inBook(declined) }
  }
  // The section goes into folderOf and isn't passed on itself; signing is absent, not empty, where
  // there is no request.
  return call
    .records(Papers)
    .find()
    .map(({ request, section, rev: _rev, seq: _seq, ...paper }) => ({
      ...paper,
      folder: folderOf({ ...paper, section }),
      by: nameOf(paper.by),
      ...(request && { signing: signingOf(request) }),
    }))
}
