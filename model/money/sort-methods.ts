import type { ApproveResult, SortList, SortPreview, SortRequest } from './sorting'

/** What is proposed for the books; nothing of it happens before somebody approves it. */
export interface SortMethods {
  /** has a model read the bank lines of which nothing else says what they are */
  'acc.sort.run'(request: SortRequest): { suggested: number }
  'acc.sort.list'(request: SortRequest): SortList
  'acc.sort.preview'(id: string): SortPreview
  'acc.suggestions.approve'(ids: string[]): ApproveResult
  /** it isn't proposed again */
  'acc.suggestions.reject'(id: string): void
}
