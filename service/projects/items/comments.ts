/*
 * Declares the record of one comment on an item, indexed so that an item's comments can be read in
 * order of time.
 */
import type { CommentReactions } from '../../../model/projects/item'
import { kind } from '../../kernel/store/kind'

export interface Comment {
  item: string
  author: string
  body: string
  files: string[]
  at: string
  edited: boolean
  reactions: CommentReactions
}

export const Comments = kind<Comment>('work_comment', {
  area: 'projects',
  history: true,
  columns: ['item', 'author', 'at'],
  indexes: [['item', 'at'], ['author']],
  about: 'author',
  outlives: true,
})
