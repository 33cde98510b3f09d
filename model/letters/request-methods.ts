import type { Page, PageAsked } from '../page'
import type { Traits } from '../traits'
import type { LetterRequest, RequestableLetter } from './requests'

export interface LetterRequestMethods {
  /** what waits comes with `docs.request` among what waits; these were decided in the last 60 days */
  'docs.requests'(asked: PageAsked): Page<LetterRequest>
  'docs.request.decline'(request: string, reason: string): void
  'docs.request.mine'(): { requests: LetterRequest[]; can: RequestableLetter[] }
  'docs.request.ask'(letter: string, answers: Record<string, string>, note: string): { id: string }
  'docs.request.cancel'(request: string): void
}

export const letterRequestTraits = {
  'docs.requests': 'read',
} as const satisfies Traits<LetterRequestMethods>
