import type { BookPaper } from '../../../model/secretarial/book'
import { folderOf } from '../../../model/secretarial/folder'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { signingState } from '../../signing'
import { Papers } from './papers'

/** Every paper ever filed, also what was withdrawn. */
export function bookPapers(call: ReadCall): BookPaper[] {
  const { nameOf } = everyone(call)
  return call
    .records(Papers)
    .find()
    .map(({ request, section, rev: _rev, seq: _seq, ...paper }) => ({
      ...paper,
      folder: folderOf({ ...paper, section }),
      by: nameOf(paper.by),
      ...(request && !paper.void && { signing: signingState(call, request) }),
    }))
}
