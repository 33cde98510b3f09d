import { fieldKeysOf } from '../../model/letters/field-values'
import type { IdentityKey } from '../../model/people/profile-fields'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { lockedFile, logDisclosure } from '../people'
import { LETTER_FIELDS } from './fields'
import { checkAddressees, privateRights } from './rights'
import { issuableTemplate } from './templates/templates'

/** Where each private detail stands in a person's locked file. Pay has no record here yet: whoever issues the letter types it. */
const KEPT_AS: Record<string, IdentityKey> = { spouseName: 'spouse', passport: 'passport', nid: 'nid' }

/** What a wording uses of people's locked files; the keys of the template unless it was changed for this letter. */
export function privateValues(call: ReadCall, template: string, people: string[], keys?: string[]) {
  const used = usedKeys(call, template, keys)
  checkAddressees(call, people)
  return Object.fromEntries(
    people.map(person => {
      const file = lockedFile(call, person)
      const values = used.flatMap(key => {
        const sealed = file[KEPT_AS[key] as IdentityKey]
        return sealed ? [[key, call.unseal(sealed)]] : []
      })
      return [person, Object.fromEntries(values) as Record<string, string>]
    }),
  )
}

export function logPrivateValues(call: ChangeCall, template: string, people: string[], keys?: string[]) {
  const used = usedKeys(call, template, keys)
  if (!used.length) return
  const labels = LETTER_FIELDS.filter(({ key }) => used.includes(key)).map(({ label }) => label)
  const { name } = issuableTemplate(call, template)
  for (const person of people) logDisclosure(call, person, labels.join(', '), `For a letter: ${name}`)
}

function usedKeys(call: ReadCall, template: string, keys?: string[]) {
  const { body } = issuableTemplate(call, template)
  if (!privateRights(call).passport) return []
  return (keys ?? fieldKeysOf(body)).filter(key => key in KEPT_AS)
}
