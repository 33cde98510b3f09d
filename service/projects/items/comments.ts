import type { CommentReactions } from '../../../model/projects/item'
import { kind } from '../../kernel/store/kind'

interface Comment {
  item: string
  author: string
  body: string
  files: string[]
  at: string
  edited: boolean
  reactions: CommentReactions
}

export const Comments = kind<Comment>('work_comment', {
  area: null,
  history: true,
  columns: ['item', 'author', 'at'],
  indexes: [['item', 'at'], ['author']],
  about: 'author',
  outlives: true,
})
