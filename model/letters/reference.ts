import type { ReferenceStyle } from './letter'

/** A number that belongs to one letter for good. */
export interface TakenReference {
  ref: string
  /** leads to the letter's check page; empty where letters carry no QR check */
  verify: string
  day: string
}

export const USUAL_STYLE: ReferenceStyle = { pattern: '{CO}/{TYPE}/{YYYY}/{SEQ}', co: '', digits: 3 }

interface Numbered {
  /** the letter's kind: "NOC" */
  code: string
  day: string
  /** left out before it is issued: any number would be another letter's */
  seq?: number
}

/** "PADMA/NOC/2026/001" */
export function referenceText({ pattern, co, digits }: ReferenceStyle, { code, day, seq }: Numbered) {
  const tokens: Record<string, string> = {
    CO: co || 'CO',
    TYPE: code,
    YYYY: day.slice(0, 4),
    YY: day.slice(2, 4),
    MM: day.slice(5, 7),
    SEQ: seq === undefined ? '…' : String(seq).padStart(digits || 3, '0'),
  }
  return pattern.replaceAll(/\{(CO|TYPE|YYYY|YY|MM|SEQ)\}/g, (_token, name) => tokens[name] as string)
}

/** What counts by itself, from 1: each kind of letter and each year, as far as the pattern tells them apart. */
export function seriesOf({ pattern }: Pick<ReferenceStyle, 'pattern'>, { code, day }: Omit<Numbered, 'seq'>) {
  const kind = pattern.includes('{TYPE}') ? code : ''
  const year = /\{YY(YY)?\}/.test(pattern) ? day.slice(0, 4) : ''
  return `${kind}/${year}`
}

/** The same letter on every screen that explains the pattern. */
export const exampleReference = (style: ReferenceStyle) =>
  referenceText(style, { code: 'NOC', day: '2026-10-01', seq: 1 })
