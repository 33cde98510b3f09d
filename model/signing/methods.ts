/*
 * Types the calls around signing: a person's own saved signature, and the requests that they list,
 * open, decide or cancel. `sign.decide` answers with the status of the whole request, not just the
 * caller's own answer.
 */
import type { FileData } from '../kernel/files'
import type { Page, PageAsked } from '../page'
import type { Traits } from '../traits'
import type { ListedSignRequest, MySignatureRecord, SignGroup, SignRequest, SignStatus } from './signing'

export interface SigningMethods {
  'sign.mine.get'(): MySignatureRecord
  /** a PNG as a data URL */
  'sign.mine.save'(picture: string): void
  'sign.mine.remove'(): void
  'sign.list'(asked: PageAsked & { group: SignGroup }): Page<ListedSignRequest>
  'sign.get'(id: string): SignRequest
  'sign.decide'(id: string, choice: 'sign' | 'decline', reason: string): { status: SignStatus }
  /** files the signed copy now, where that failed before */
  'sign.finish'(id: string): void
  'sign.cancel'(id: string): void
  'sign.file'(id: string): FileData
}

/**
 * `satisfies` checks the keys against the methods yet keeps the literal types.
 */
export const signingTraits = { 'sign.file': 'read apart' } as const satisfies Traits<SigningMethods>
