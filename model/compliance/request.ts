import type { FileData, FilePart } from '../kernel/files'

export const REQUEST_TYPES = { Document: 'A document', Action: 'Something done', Answer: 'An answer' }
export type RequestType = keyof typeof REQUEST_TYPES

/** How each recipient stands, and with "Complete", "Closed" and "Cancelled" how the whole does. */
export const REQUEST_STATUS = {
  Open: { label: 'Waiting', tone: 'warn' },
  Provided: { label: 'Uploaded', tone: 'good' },
  Done: { label: 'Done', tone: 'good' },
  Answered: { label: 'Answered', tone: 'good' },
  Declined: { label: 'Can’t provide', tone: 'bad' },
  Complete: { label: 'Complete', tone: 'good' },
  Closed: { label: 'Received', tone: 'good' },
  Cancelled: { label: 'Cancelled', tone: 'neutral' },
} as const
export type ReplyStatus = 'Open' | 'Provided' | 'Done' | 'Answered' | 'Declined'
type RequestStatus = 'Open' | 'Complete' | 'Closed' | 'Cancelled'

/** Somebody is asked for something that a task needs. */
export interface ComplianceRequest {
  id: string
  task: string
  type: RequestType
  ask: string
  detail: string
  by: string
  at: string
  due: string
  /** from each of them; else any one will do */
  each: boolean
  st: RequestStatus
  people: RequestPerson[]
}

export interface RequestPerson {
  /** a colleague's id, or the address of somebody outside */
  person?: string
  email?: string
  s: ReplyStatus
  /** mails sent to them so far */
  rs: number
  /** when they last did something */
  at: string
  msg: string
  files: string[]
}

export type Asked = { person: string } | { email: string }

export const LONGEST_REPLY = 1500

/** What somebody outside sees of a request, and nothing else of the company. */
export interface PublicRequest {
  by: string
  company: string
  who: string
  ask: string
  due: string
  task: string
  detail: string
  type: RequestType
  st: ReplyStatus
  /** takes no uploads and replies any more, and why */
  closed: boolean
  why: string
  files: { id: string; name: string; size: number }[]
  maxMb: number
  msg: string
}

export interface RequestPageMethods {
  /** for a colleague who was asked: the token of their page */
  'req.open'(request: string): string
  'req.load'(token: string): PublicRequest
  /** of a file too large for one call */
  'req.part'(token: string, part: FilePart): { id: string }
  'req.upload'(token: string, file: Pick<FileData, 'name' | 'b64'>): PublicRequest
  'req.remove'(token: string, file: string): PublicRequest
  'req.respond'(token: string, reply: { action: 'done' | 'decline'; msg: string }): PublicRequest
}
