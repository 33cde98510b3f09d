import { createHmac, timingSafeEqual } from 'node:crypto'
import type { ServiceMessage } from '../../../../model/kernel/service-message'
import type { Choice, VoiceAgentProvider } from '../../../../model/outreach/channel'
import type { AttemptStatus } from '../../../../model/outreach/methods'
import type { Ask } from '../../../kernel/outside/ask-service'

/** A service whose agents make phone calls: what it asks for, and how it is asked. */
export interface VoiceAgent extends VoiceAgentProvider {
  address: string
  headers(key: string): Record<string, string>
  /** what an answer says is wrong; empty where nothing is */
  faultIn(answer: unknown): string
  /** its agents and numbers, by the lists that the fields name */
  options(ask: Ask): Promise<Record<string, Choice[]>>
  /** answers how the service calls it */
  place(ask: Ask, order: CallOrder): Promise<string>
  /** what came of a call; nothing while it goes on */
  find(ask: Ask, ref: string): Promise<CallEnd | undefined>
  /** whether a message carries the proof that its sender knows the secret */
  isFrom(message: ServiceMessage, secret: string, now: Date): boolean
  /** of which call a message tells what; nothing for what isn't about an end */
  told(body: unknown): { ref: string; end: CallEnd } | undefined
}

interface CallOrder {
  config: Record<string, string>
  /** with the country's code */
  to: string
  /** what the agent's instructions can name */
  variables: Record<string, string>
  /** where the result is sent, for those who want it with each call */
  hook: string
}

export interface CallEnd {
  status: Extract<AttemptStatus, 'completed' | 'no_answer' | 'busy' | 'voicemail' | 'failed'>
  outcome: string
  seconds: number
  summary: string
  transcript: { role: string; text: string }[]
  error: string
}

export const hmac = (secret: string, text: string) => createHmac('sha256', secret).update(text).digest('hex')

export function isSame(one: string, other: string) {
  const [a, b] = [Buffer.from(one), Buffer.from(other)]
  return a.length === b.length && timingSafeEqual(a, b)
}

export const isRecent = (moment: number, now: Date, minutes: number) =>
  Math.abs(now.getTime() - moment) <= minutes * 60_000
