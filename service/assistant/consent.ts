import type { VexoConsent } from '../../model/assistant/consent'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { providersOf } from './engine/model/in-use'
import { Choices } from './records'

/** Whether the caller lets what is theirs go to the AI providers of now. */
export function consentOf(call: ReadCall): VexoConsent {
  const providers = providersOf(call)
  const given = call.records(Choices).get(call.me.id)?.consent
  if (!given || given.withdrawn) return { status: 'none', providers }
  return areThese(providers, given.providers)
    ? { status: 'allowed', providers, grantedAt: given.at }
    : { status: 'changed', providers }
}

/** What the caller still has to allow before anything leaves; nothing where no AI provider is asked. */
export function missingConsent(call: ReadCall) {
  const consent = consentOf(call)
  return consent.providers.length && consent.status !== 'allowed' ? consent : undefined
}

/** Holds only for what the person was shown: where the providers changed meanwhile, they see the new ones first. */
export function allowProviders(call: ChangeCall, shown: string[], platform: string) {
  if (areThese(providersOf(call), shown))
    call.records(Choices).put({
      id: call.me.id,
      consent: { providers: shown, at: call.now.toISOString(), platform },
    })
  return consentOf(call)
}

export function withdrawConsent(call: ChangeCall) {
  const { consent } = call.records(Choices).get(call.me.id) ?? {}
  if (consent)
    call.records(Choices).change(call.me.id, { consent: { ...consent, withdrawn: call.now.toISOString() } })
  return consentOf(call)
}

const areThese = (providers: { id: string }[], ids: string[]) =>
  providers.length > 0 &&
  new Set(ids).size === providers.length &&
  providers.every(({ id }) => ids.includes(id))
