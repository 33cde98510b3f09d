import type { Methods } from './methods'

/** A method of the service, by the name that travels. */
export type MethodName = keyof Methods
export type ArgsOf<Name extends MethodName> = Parameters<Methods[Name]>
export type AnswerOf<Name extends MethodName> = ReturnType<Methods[Name]>

/** One call to `/api`. */
export interface RpcEnvelope {
  /** session token */
  t: string
  fn: string
  args: unknown[]
  /** the person an owner views the app as */
  as?: string
  /** the same key on a resent change is answered, not done again */
  idem?: string
}

export interface AndroidRelease {
  versionCode: number
  versionName: string
  minVersionCode?: number
  url?: string
  notes?: string
  size?: number
}

/** What stands around an answer that is written while it is read. The end says that it is whole. */
export const WRITTEN = { start: '{"data":', end: ',"ok":true}' }

export type RpcAnswer<Data = unknown> =
  | { ok: true; data: Data }
  | { ok: false; code: string; error: string; update?: AndroidRelease; timeout?: boolean }
