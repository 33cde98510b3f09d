import { createHmac } from 'node:crypto'
import { listAt, part, textAt } from '../kernel/outside/loose'

/** A call as the stand-in made it up: the last digits of a number say how it goes. */
export interface FakeCall {
  id: string
  to: string
  variables: Record<string, string>
  how: 'talked' | 'no answer' | 'busy'
  /** until then, whoever asks hears only that it goes on */
  isOver?: boolean
}

export const howItGoes = (to: string): FakeCall['how'] =>
  to.endsWith('00') ? 'no answer' : to.endsWith('11') ? 'busy' : 'talked'

const SUMMARY = 'They can start next week and would like an interview on Sunday.'
const SAID = (name = 'there') => [
  `Hello ${name}, this is about your application.`,
  'Yes, I can start next week.',
]

interface FakeService {
  agents(path: string): unknown
  /** answers the number and the words of a call, and what placing it answers */
  place(
    path: string,
    body: unknown,
  ): { to: string; variables: Record<string, string>; answer(id: string): unknown } | undefined
  /** what came of a call, for whoever asks */
  ended(call: FakeCall): unknown
  /** what the service sends of it, with the proof that it is from there */
  result(call: FakeCall, secret: string, now: Date): { body: string; headers: Record<string, string> }
}

const wordsAt = (body: unknown, path: string) => (part(body, path) ?? {}) as Record<string, string>

const sign = (secret: string, text: string) => createHmac('sha256', secret).update(text).digest('hex')

/** Each speaks as the real one does, for the parts that we use. */
export const VOICE_SERVICES: Record<string, FakeService> = {
  elevenlabs: {
    agents: path =>
      path.includes('phone-numbers')
        ? [
            {
              phone_number_id: 'phnum_1',
              phone_number: '+8801700000000',
              label: 'Office',
              provider: 'twilio',
            },
          ]
        : { agents: [{ agent_id: 'agent_1', name: 'Recruiter' }], has_more: false },
    place: (path, body) =>
      path.endsWith('/outbound-call')
        ? {
            to: textAt(body, 'to_number'),
            variables: wordsAt(body, 'conversation_initiation_client_data.dynamic_variables'),
            answer: id => ({ success: true, message: '', conversation_id: id }),
          }
        : undefined,
    ended: ({ id, how, variables }) =>
      how === 'talked'
        ? {
            ...{ conversation_id: id, status: 'done', metadata: { call_duration_secs: 42 } },
            analysis: { transcript_summary: SUMMARY },
            transcript: SAID(variables.first_name).map((message, at) => ({
              role: at ? 'user' : 'agent',
              message,
            })),
          }
        : { conversation_id: id, status: 'failed', metadata: { termination_reason: how } },
    result(call, secret, now) {
      const failed = { conversation_id: call.id, failure_reason: call.how === 'busy' ? 'busy' : 'no-answer' }
      const body = JSON.stringify(
        call.how === 'talked'
          ? { type: 'post_call_transcription', data: this.ended(call) }
          : { type: 'call_initiation_failure', data: failed },
      )
      const time = Math.floor(now.getTime() / 1000)
      return { body, headers: { 'elevenlabs-signature': `t=${time},v0=${sign(secret, `${time}.${body}`)}` } }
    },
  },
  cartesia: {
    agents: path =>
      path.includes('phone-numbers')
        ? { data: [{ id: 'ap_1', number: '+8801700000000', label: 'Office' }] }
        : { summaries: [{ id: 'agent_1', name: 'Recruiter' }] },
    place: (path, body) =>
      path === '/agents/calls'
        ? {
            to: textAt(listAt(body, 'outbound_calls')[0], 'to_number'),
            variables: wordsAt(listAt(body, 'outbound_calls')[0], 'dynamic_variables'),
            answer: id => ({ calls: [{ agent_call_id: id }] }),
          }
        : undefined,
    ended: ({ id, how, variables }) => ({
      ...{
        id,
        status: how === 'talked' ? 'completed' : 'failed',
        summary: how === 'talked' ? SUMMARY : '',
      },
      ...{ start_time: '2026-12-01T10:00:00Z', end_time: '2026-12-01T10:00:42Z' },
      transcript: SAID(variables.first_name).map((text, at) => ({ role: at ? 'user' : 'assistant', text })),
    }),
    result(call, secret) {
      const type = call.how === 'talked' ? 'call_completed' : 'call_failed'
      return {
        body: JSON.stringify({ type, call: this.ended(call) }),
        headers: { 'x-webhook-secret': secret },
      }
    },
  },
  vapi: {
    agents: path =>
      path.startsWith('/phone-number')
        ? [{ id: 'p1', number: '+8801700000000' }]
        : [{ id: 'a1', name: 'Recruiter' }],
    place: (path, body) =>
      path === '/call'
        ? {
            to: textAt(body, 'customer.number'),
            variables: wordsAt(body, 'assistantOverrides.variableValues'),
            answer: id => ({ id, status: 'queued' }),
          }
        : undefined,
    ended({ id, how, variables }) {
      const reason = {
        talked: 'customer-ended-call',
        'no answer': 'customer-did-not-answer',
        busy: 'customer-busy',
      }
      return {
        ...{ id, status: 'ended', endedReason: reason[how] },
        ...{ startedAt: '2026-12-01T10:00:00Z', endedAt: '2026-12-01T10:00:42Z' },
        ...(how === 'talked' && {
          analysis: { summary: SUMMARY },
          artifact: {
            messages: SAID(variables.first_name).map((text, at) => ({
              role: at ? 'user' : 'bot',
              message: text,
            })),
          },
        }),
      }
    },
    result(call, secret) {
      const message = { ...(this.ended(call) as object), type: 'end-of-call-report', call: { id: call.id } }
      return { body: JSON.stringify({ message }), headers: { 'x-vapi-secret': secret } }
    },
  },
  retell: {
    agents: path =>
      path.includes('phone-numbers')
        ? { items: [{ phone_number: '+8801700000000', nickname: 'Office' }] }
        : { items: [{ agent_id: 'agent_1', agent_name: 'Recruiter' }] },
    place: (path, body) =>
      path === '/v2/create-phone-call'
        ? {
            to: textAt(body, 'to_number'),
            variables: wordsAt(body, 'retell_llm_dynamic_variables'),
            answer: id => ({ call_id: id, call_status: 'registered' }),
          }
        : undefined,
    ended({ id, how, variables }) {
      const reason = { talked: 'user_hangup', 'no answer': 'dial_no_answer', busy: 'dial_busy' }
      return {
        ...{ call_id: id, call_status: 'ended', disconnection_reason: reason[how] },
        ...(how === 'talked' && {
          ...{ duration_ms: 42_000, call_analysis: { call_summary: SUMMARY } },
          transcript_object: SAID(variables.first_name).map((content, at) => ({
            role: at ? 'user' : 'agent',
            content,
          })),
        }),
      }
    },
    result(call, secret, now) {
      const body = JSON.stringify({ event: 'call_analyzed', call: this.ended(call) })
      const time = now.getTime()
      return { body, headers: { 'x-retell-signature': `v=${time},d=${sign(secret, body + time)}` } }
    },
  },
  bland: {
    agents: path =>
      path === '/v1/outbound'
        ? { outbound_numbers: [{ phone_number: '+8801700000000' }] }
        : [{ id: 'path_1', name: 'Recruiter' }],
    place: (path, body) =>
      path === '/v1/calls'
        ? {
            to: textAt(body, 'phone_number'),
            variables: wordsAt(body, 'request_data'),
            answer: id => ({ status: 'success', call_id: id }),
          }
        : undefined,
    ended({ id, how, variables }) {
      const status = { talked: 'completed', 'no answer': 'no-answer', busy: 'busy' }
      return {
        ...{ call_id: id, status: status[how], answered_by: how === 'talked' ? 'human' : null },
        ...(how === 'talked' && {
          ...{ corrected_duration: '42', summary: SUMMARY },
          transcripts: SAID(variables.first_name).map((text, at) => ({
            user: at ? 'user' : 'assistant',
            text,
          })),
        }),
      }
    },
    result(call, secret) {
      const body = JSON.stringify(this.ended(call))
      return { body, headers: { 'x-webhook-signature': sign(secret, body) } }
    },
  },
}
