import { createContext } from 'react'
import type { LetterAsk, LetterField } from '../../../../model/letters/letter'

/** What a field's chip shows; it changes with the person who is previewed, and the letter doesn't. */
interface FieldInfo {
  label: string
  /** only once somebody is previewed; empty when there is none */
  value?: string | undefined
  /** a blank one leaves its line out */
  soft: boolean
}

export interface LetterDetails {
  fields: LetterField[]
  asks: Pick<LetterAsk, 'key' | 'label' | 'optional'>[]
  /** for the person who is previewed, by key */
  values?: Record<string, string> | undefined
  /** keys whose blank value leaves the whole line out */
  soft?: Set<string> | undefined
}

export const FieldInfos = createContext(new Map<string, FieldInfo>())

/** What a letter asks for stands over a field of the same key. */
export function fieldInfosOf({ fields, asks, values, soft }: LetterDetails) {
  const entry = (key: string, label: string, isSoft = false): [string, FieldInfo] => [
    key,
    { label, value: values && (values[key] ?? ''), soft: isSoft || Boolean(soft?.has(key)) },
  ]
  return new Map([
    ...fields.map(({ key, label }) => entry(key, label)),
    ...asks.map(({ key, label, optional }) => entry(key, label, optional)),
  ])
}

export function chipOf(key: string, info?: FieldInfo) {
  if (!info) return { text: key, look: 'fld-tag', title: `{${key}}` }
  const { label, value, soft } = info
  if (value === undefined) return { text: label, look: 'fld-tag', title: label }
  if (value.trim()) return { text: value, look: 'fld-val', title: label }
  return soft
    ? { text: label, look: 'fld-soft', title: `${label} (left blank: this line is left out)` }
    : { text: label, look: 'fld-miss', title: `${label} (missing)` }
}
