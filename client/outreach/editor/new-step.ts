import type { OutreachStep, OutreachVia } from '../../../model/outreach/plan'

/** What a step starts with, behind those that are there. */
export function newStep(channel: OutreachVia, before: OutreachStep[]): OutreachStep {
  const followsCall = before.some(step => step.channel === 'call')
  return {
    ...{ id: newId(before), channel, waitMin: before.length ? 60 : 0 },
    onlyIf: followsCall ? 'not_reached' : 'always',
    ...START[channel],
  }
}

/** An email of which nobody wrote more than it starts with. */
export const isUnwritten = ({ channel, body = '' }: OutreachStep) =>
  channel === 'email' && ['', GREETING].includes(body.trim())

const GREETING = 'Hi {first},'

const START: Record<OutreachVia, Partial<OutreachStep>> = {
  call: { purpose: '' },
  whatsapp: { params: ['{first}'] },
  email: { subject: '', body: `${GREETING}\n\n` },
}

function newId(before: OutreachStep[]): string {
  const id = Math.random().toString(36).slice(2, 8)
  return id && !before.some(step => step.id === id) ? id : newId(before)
}
