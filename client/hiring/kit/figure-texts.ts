/*
 * Turns figures into short texts, with a dash for a missing value where the formatter allows one.
 */
import { formatTakaGrouped } from '../../../model/money-text'
import { daysText } from '../../../model/words'

/** "–" stands for what can't be told. */
const orDash = (format: (value: number) => string) => (value: number | null | undefined) =>
  value == null ? '–' : format(value)

/**
 * Groups digits the Indian way: 1234567 becomes 12,34,567. Unlike the others, it takes no missing
 * value.
 */
export const countText = (count: number) => count.toLocaleString('en-IN')
/**
 * Zero is a figure, not a gap: 0 gives "0%", and only null or undefined gives the dash.
 */
export const percentText = orDash(value => `${Math.round(value)}%`)
export const dayCountText = orDash(daysText)
export const takaText = orDash(formatTakaGrouped)
