import { registerStrings } from './core/strings'
import { MONEY_TEXTS } from './money/texts/money-texts'

/** All texts that `translate` finds by key. */
export const textTables = [MONEY_TEXTS]

for (const table of textTables) registerStrings(table)

type MoneyTexts = typeof MONEY_TEXTS.en

declare module './core/strings' {
  interface Texts extends MoneyTexts {}
}
