import type { TargetKind, TargetSave } from '../../../model/connectors/targets'
import { CHANNEL_KINDS } from '../../../model/notify/kinds'
import type { ChangeCall } from '../../kernel/call'
import { Connections, connect, disconnect } from '../../kernel/connections'
import { randomText } from '../../kernel/ids'
import { addressFault } from '../../kernel/outside/post-out'
import { refuse } from '../../kernel/refusal'
import { notify } from '../../notify'
import { withRole } from '../../people'
import { begin, goOn } from '../sending/send-waiting'
import { WEBHOOK_EVENTS } from '../sending/webhook-events'
import { Targets } from './target-records'

const MOST = 50

/** A new webhook gets a secret of its own, which is told here alone. */
export function saveTarget(call: ChangeCall, { id, kind, url = '', enabled, ...typed }: TargetSave) {
  const targets = call.records(Targets)
  const before = id ? targets.need(id) : undefined
  if (before && before.kind !== kind) refuse('This connection is of another kind.', 'notfound')
  if (!before && !url) refuse('Paste the address first.')
  if (!before && targets.count() >= MOST) refuse('There are 50 connections already. Remove one first.')
  const fault = url && (addressFault(url) || chatFault(kind, new URL(url)))
  if (fault) refuse(fault)
  const events = typed.events.filter(event => offeredTo(kind).includes(event))
  if (!events.length) refuse('Choose what to send.')

  const urlHint = url ? hintOf(new URL(url)) : (before?.urlHint ?? '')
  const fields = { kind, name: typed.name || (urlHint.split('/')[0] ?? ''), urlHint, events, enabled }
  // whoever says where it goes answers for it
  const by = url || !before ? call.me.id : before.by
  const saved = before ? targets.change(before.id, { ...fields, by }) : targets.add({ ...fields, by })
  const secret = !before && kind === 'webhook' ? randomText(40) : undefined
  if (url) {
    connect(call, `target:${saved.id}`, {}, url, { ...(secret && { signing: secret }) })
    tellOwners(call, urlHint)
  }
  goOn(call, saved.id)
  return { saved: saved.id, ...(secret && { secret }) }
}

/** It goes on when whoever connected it is no owner any more, so the others know of it from the start. */
const tellOwners = (call: ChangeCall, address: string) =>
  notify(call, {
    ...{ to: withRole(call, 'owner'), kind: 'security', event: 'connectors.target' },
    text: `${call.me.name} connected ${address}, which gets news of the company from now on. Remove it if it isn’t the company’s.`,
    link: 'settings.connectors',
  })

export function removeTarget(call: ChangeCall, id: string) {
  call.records(Targets).remove(id)
  disconnect(call, `target:${id}`)
  // what is left to be sent goes with this
  begin(call, id)
}

/** What was signed with the old one fits no more, whenever it was sent. */
export function newSecret(call: ChangeCall, id: string) {
  const { kind } = call.records(Targets).need(id)
  if (kind !== 'webhook') refuse('Only webhooks are signed.', 'notfound')
  const secret = randomText(40)
  call.records(Connections).change(`target:${id}`, { secrets: { signing: call.seal(secret) } })
  return { secret }
}

const offeredTo = (kind: TargetKind): readonly string[] =>
  kind === 'webhook' ? WEBHOOK_EVENTS.map(({ id }) => id) : CHANNEL_KINDS

const CHATS = { 'hooks.slack.com': 'slack', 'chat.googleapis.com': 'gchat' }

/** An address of the other chat, or one that starts a workflow and takes no messages. */
function chatFault(kind: TargetKind, { hostname, pathname }: URL) {
  if (kind === 'webhook') return ''
  const chat = CHATS[hostname as keyof typeof CHATS]
  if (chat && chat !== kind) return 'This address belongs to another chat app. Connect it from its own card.'
  return chat === 'slack' && !pathname.startsWith('/services/')
    ? 'This address starts a Slack workflow. Copy the one under Incoming Webhooks.'
    : ''
}

/** Tells connections apart; whoever had the rest of the address could send there. */
function hintOf({ host, pathname, search }: URL) {
  const rest = (pathname + search).replace(/\/$/, '')
  return `${host}/…${rest.length >= LONG ? rest.slice(-4) : ''}`
}
/** Of less, four letters would tell too much. */
const LONG = 20
