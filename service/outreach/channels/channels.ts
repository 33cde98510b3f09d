/*
 * Keeps the accounts through which a company calls and writes. The record holds the name, kind and
 * provider, while the key and the fields lie in a connection named after the record's id; both
 * have to be made, read and removed together. Views and the choice of a channel for a step go by
 * which required fields are still empty. To ask a service, the stored key is unsealed and put into
 * an asker for its provider.
 */
import { type OutreachChannel, WHATSAPP_FIELDS } from '../../../model/outreach/channel'
import type { ChannelSave } from '../../../model/outreach/methods'
import type { OutreachStep } from '../../../model/outreach/plan'
import { linkAddress } from '../../../model/outside-links'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { connect, connectionTo, disconnect } from '../../kernel/connections'
import { type Ask, asker } from '../../kernel/outside/ask-service'
import { endPrivateKeysOf, makePrivateKey } from '../../kernel/private-keys'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { Attempts } from '../runs/runs'
import { Channels, type StoredChannel } from './channel-records'
import { voiceAgent } from './voice/voice-agents'
import { WHATSAPP } from './whatsapp'

/**
 * Names both the private keys and the address that results are sent to, so making, ending and
 * linking have to use the same word.
 */
const HOOK = 'call-results'
/**
 * Stored connections are found by this name; with another form, those that exist would no longer
 * be found.
 */
export const serviceOf = (id: string) => `outreach:${id}` as const

export const channels = (call: ReadCall): OutreachChannel[] =>
  call.records(Channels).find().map(channelView(call))

const channelView =
  (call: ReadCall) =>
  (channel: Rec<StoredChannel>): OutreachChannel => {
    // Without a connection the fields count as empty, so a channel that requires some shows as not
    // enabled. Of the key only its end goes out, and of the secrets only whether there are any.
    const { id, kind, provider, name, hookKey } = channel
    const { of = {}, tokenEnd = '', secrets = {} } = connectionTo(call, serviceOf(id)) ?? {}
    const missing = missingIn(call, channel)
    return {
      ...{ id, kind, provider, name, config: of, enabled: !missing.length, missing },
      keySet: tokenEnd && `ends in ${tokenEnd}`,
      hookSecretSet: Object.keys(secrets).length > 0,
      hook: hookKey ? linkAddress(call.office.settings.origin, HOOK, call.unseal(hookKey)) : '',
    }
  }

/** What it can't call or write without, such as an agent, by the names of the fields. */
export function missingIn(call: ReadCall, { id, kind, provider }: Rec<StoredChannel>) {
  const { of = {} } = connectionTo(call, serviceOf(id)) ?? {}
  const fields = kind === 'whatsapp' ? WHATSAPP_FIELDS : (voiceAgent(provider)?.fields ?? [])
  // Secret fields are never reported as missing: they are stored apart from the plain ones, and
  // `of` doesn't hold them.
  return fields
    .filter(({ key, optional, secret }) => !optional && !secret && !of[key]?.trim())
    .map(({ label }) => label)
}

/** The one that a step names, else the first of its kind. */
export function channelFor(
  call: ReadCall,
  { channel, channelId }: Pick<OutreachStep, 'channel' | 'channelId'>,
) {
  const kind = channel === 'call' ? 'voice' : 'whatsapp'
  const found = call
    .records(Channels)
    .find()
    .filter(one => one.kind === kind && !missingIn(call, one).length)
  // An id that was removed, or whose fields aren't filled in, falls back to the first complete
  // channel of the kind. Where there is none, the answer is undefined.
  return found.find(({ id }) => id === channelId) ?? found[0]
}

export function saveChannel(
  call: ChangeCall,
  { id, kind, provider, config, secret = '', ...typed }: ChannelSave,
) {
  const name = typed.name.trim()
  if (!name) refuse('Give the connection a name.')
  const agent = voiceAgent(provider)
  // A voice connection needs a provider that is known as a voice agent; WhatsApp goes through
  // `meta` alone.
  if (kind === 'voice' ? !agent : provider !== 'meta') refuse('This service can’t be connected.', 'notfound')
  // For a channel that exists, only the name changes in its record; its kind and provider stay as
  // they were.
  const before = id ? call.records(Channels).need(id) : undefined
  if (!before && !secret.trim()) refuse('Paste the key of the account.')
  const channel = before
    ? call.records(Channels).change(before.id, { name })
    : call.records(Channels).add({ kind, provider, name })
  // The key needs the id of the channel, so the record is added first and changed right after. It
  // is made only once, because a new one would change the address that owners have already pasted
  // at the service.
  if (!before && kind === 'voice') {
    const key = makePrivateKey(call, HOOK, channel.id, { hours: 20 * 365 * 24 })
    call.records(Channels).change(channel.id, { hookKey: call.seal(key) })
  }
  const isSecret = (key: string) => agent?.fields.some(field => field.key === key && field.secret)
  const plain = Object.entries(config).filter(([key]) => !isSecret(key))
  // A secret left blank is not handed on, whereas a blank plain field is.
  const secrets = Object.entries(config).filter(([key, value]) => isSecret(key) && value.trim())
  connect(call, serviceOf(channel.id), Object.fromEntries(plain), secret.trim(), Object.fromEntries(secrets))
}

/** Its keys are gone for good. Whoever waits for it, as it took nothing, is called or written to through another one. */
export function removeChannel(call: ChangeCall, id: string) {
  call.records(Channels).need(id)
  disconnect(call, serviceOf(id))
  endPrivateKeysOf(call, HOOK, id)
  // The record has to go before the loop below, or `channelFor` could pick the very channel that
  // is being removed.
  call.records(Channels).remove(id)
  for (const { id: attempt, channel, stuckSince } of call
    .records(Attempts)
    .find({ status: 'queued', through: id, ref: '' })) {
    // Only attempts that are known to be stuck move on. For any other, the service may be taking
    // it at this moment, and a second channel could then call the same person twice.
    const through = stuckSince && channelFor(call, { channel })?.id
    // The time of being stuck is cleared as it belongs to the old account; `askToSend` would
    // otherwise judge the new one by it and might give up at once.
    if (through) call.records(Attempts).change(attempt, { through, stuckSince: undefined })
  }
}

interface Connected {
  ask: Ask
  config: Record<string, string>
  hook: string
  /** with which the service signs what it sends; empty where none is stored */
  hookSecret: string
}

/** What is needed to ask a connected service. */
export function connected(call: ReadCall, channel: Rec<StoredChannel>): Connected {
  // A record can be there without its connection, and then there is no key to ask with.
  const known =
    connectionTo(call, serviceOf(channel.id)) ?? refuse('Connect this account again in Outreach › Setup.')
  const { hookSecret } = known.secrets ?? {}
  return {
    ask: askerFor(call, channel.provider, call.unseal(known.token)),
    ...{ config: known.of, hook: channelView(call)(channel).hook },
    hookSecret: hookSecret ? call.unseal(hookSecret) : '',
  }
}

/** Also with a key that was only typed. */
function askerFor(call: ReadCall, provider: string, key: string) {
  const service = provider === 'meta' ? WHATSAPP : voiceAgent(provider)
  if (!service) return refuse('This service can’t be connected.', 'notfound')
  // An address from the office's settings goes before the service's own.
  const address = call.office.settings.outside(provider === 'meta' ? 'whatsapp' : provider) ?? service.address
  const name = 'label' in service ? service.label : service.name
  return asker({ name, address, headers: service.headers(key), faultIn: service.faultIn })
}

/** The agents and numbers of an account, with the key that was typed, else with the stored one. */
export async function channelOptions(call: ReadCall, provider: string, key: string, id: string) {
  const agent = voiceAgent(provider) ?? refuse('This service can’t be connected.', 'notfound')
  // A typed key is tried without being stored, so a new account can list its agents before it is
  // saved. The id matters only when no key was typed.
  const ask = key.trim()
    ? askerFor(call, provider, key.trim())
    : connected(call, call.records(Channels).need(id)).ask
  return agent
    .options(ask)
    .catch(error => refuse(`${agent.label} didn’t tell them. ${(error as Error).message}`))
}
