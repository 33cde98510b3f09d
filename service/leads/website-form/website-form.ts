/*
 * Keeps the settings of a company's enquiry form and finds the form again by the key in its
 * address. The address itself is not stored: it is put together from the key at each read, which
 * is why saving drops the url that comes back from the screen. Texts and key are saved apart, each
 * by its own method.
 */
import type { WebsiteForm } from '../../../model/leads/intake'
import { linkAddress } from '../../../model/outside-links'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { endPrivateKeysOf, makePrivateKey } from '../../kernel/private-keys'
import { seenWith } from '../../kernel/rights'
import { single } from '../../kernel/single'
import { kind } from '../../kernel/store/kind'

/** The form's address is no secret: it stands on the company's website. */
interface StoredForm extends Omit<WebsiteForm, 'url'> {
  key: string
}

export const WebsiteForms = kind<StoredForm>('website_form', { area: 'settings', seenBy: seenWith('owner') })

const stored = single(WebsiteForms, 'form', {
  ...{ key: '', on: false, business: false, source: 'Website form' },
  title: 'Get in touch',
  intro: "Leave your number and we'll call you back.",
  thanks: "Thank you. We'll call you soon.",
})

const LINK = 'enquiry-form'
const SUBJECT = 'company'

export function websiteForm(call: ReadCall): WebsiteForm {
  const { key, rev: _rev, ...form } = stored.get(call)
  return { ...form, url: linkAddress(call.office.settings.origin, LINK, key) }
}

export function saveWebsiteForm(call: ChangeCall, { url: _url, ...form }: WebsiteForm) {
  stored.save(call, form)
  return websiteForm(call)
}

export function newFormAddress(call: ChangeCall) {
  endPrivateKeysOf(call, LINK, SUBJECT)
  const key = makePrivateKey(call, LINK, SUBJECT, { hours: 20 * 365 * 24 })
  // From here on formAt compares with the new key, so an address that was given out before finds
  // no form.
  stored.save(call, { key })
}

/** The form at an address, if it is still the one. */
export function formAt(call: ReadCall, key: string) {
  const form = stored.get(call)
  // A form without a key answers to nobody, not even to a caller whose key is empty too.
  if (!form.key || form.key !== key) return undefined
  return { ...form, on: form.on && companyDetails(call).modules.includes('leads') }
}
