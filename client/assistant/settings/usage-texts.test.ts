/*
 * Pins the wording that the settings page makes from plain values: amounts, model names, names of
 * changes and the spend tile. The functions are called directly, with no page and no service.
 */
import { expect, test } from 'vitest'
import type { VexoSettingsAnswer } from '../../../model/assistant/settings'
import { type DateRange, rangeFromPreset } from '../../core/date-ranges'
import { actionName } from './action-name'
import { formatTokens, formatUsd, formatUsdFine } from './formats'
import { modelLabel } from './model-label'
import { usageTiles } from './usage-texts'

// Near the edge, 999,600 stays in thousands and rounds up to 1000k, while a full million reads
// 1.0M.
test('amounts and tokens are as exact as they are small', () => {
  expect([12.4, 3.456, 0.0214].map(formatUsd)).toEqual(['$12', '$3.46', '$0.021'])
  expect([123.4, 3.456, 0.0214, 0.00214].map(formatUsdFine)).toEqual(['$123', '$3.46', '$0.021', '$0.0021'])
  expect([999, 1500, 999_600, 1_000_000].map(formatTokens)).toEqual(['999', '2k', '1000k', '1.0M'])
})

// The second id loses its provider at the colon, its path at the slash and all from -preview on,
// which leaves gemini-4-pro to be put in capitals. Without a colon there is no provider, so tiny
// is made by Other.
test.each([
  ['gemini-3.5-flash-lite', 'Gemini 3.5 Flash Lite', 'Google'],
  ['google:models/gemini-4-pro-preview-09', 'Gemini 4 Pro', 'Google'],
  ['deepinfra:deepseek-ai/DeepSeek-V4.1-Flash-1017', 'DeepSeek V4.1 Flash', 'DeepSeek via DeepInfra'],
  ['deepseek-chat', 'deepseek chat', 'DeepSeek'],
  ['local:some/tiny-model', 'tiny model', 'local'],
  ['tiny', 'tiny', 'Other'],
])('%s is %s by %s', (id, name, maker) => expect(modelLabel(id)).toEqual({ name, maker }))

test('a change is called as the access page calls it, else by its method in words', () => {
  const setRole = { fn: 'people.setRole', title: "Change somebody's role", kind: 'danger' } as const
  const section = { key: 'people', label: 'People', raisable: true } as const
  expect(actionName('people.setRole', [{ ...section, actions: [setRole] }])).toBe(setRole.title)
  expect(actionName('people.setRole')).toBe('People: set role')
})

// Here month is the spend in the picked view and now that of the calendar month, which alone sets
// percentage and tone. $14 of $20 is 70%, just enough for warn; $30 would be 150% but stops at
// 100; a cap of 0 gives 0% and no tone.
test.each<
  [cap: number, month: number, now: number, DateRange['preset'], tone: string | undefined, sub: string]
>([
  [20, 5, 5, 'month', undefined, 'of $20 allowance · 25% · last month $3.00'],
  [20, 14, 14, 'month', 'warn', 'of $20 allowance · 70% · last month $3.00'],
  [20, 30, 30, 'month', 'bad', 'of $20 allowance · 100% · last month $3.00'],
  [0, 30, 30, 'month', undefined, 'no allowance set · 0% · last month $3.00'],
  // the allowance goes by this month, whatever is picked
  [20, 90, 2, 'all', undefined, 'this month $2.00 of $20 allowance · 10%'],
])('of $%d, $%d in view and $%d this month', (capUsd, usd, now, preset, tone, sub) => {
  const month = { usd, questions: 0, threads: 0, people: 0, errors: 0, fallbacks: 0, input: 0, output: 0 }
  // Holds just the fields that usageTiles reads, hence the cast.
  const answer = {
    company: { capUsd },
    usage: { month, thisMonth: { usd: now }, lastMonth: { usd: 3 } },
  } as VexoSettingsAnswer
  const [spent] = usageTiles(answer, { dates: rangeFromPreset(preset), role: '', person: '' }, true)
  expect([spent?.tone, spent?.sub]).toEqual([tone, sub])
})
