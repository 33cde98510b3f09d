/*
 * Registers the money text tables as soon as it is imported, and adds their keys to the `Texts`
 * type.
 */
import { registerStrings } from './core/strings'
import { MONEY_BANK_TEXTS } from './money/texts/money-bank-texts'
import { MONEY_CLOSE_TEXTS } from './money/texts/money-close-texts'
import { MONEY_TEXTS } from './money/texts/money-texts'

/** All texts that `translate` finds by key. */
export const textTables = [MONEY_TEXTS, MONEY_BANK_TEXTS, MONEY_CLOSE_TEXTS]

for (const table of textTables) registerStrings(table)

type MoneyTexts = typeof MONEY_TEXTS.en
type BankTexts = typeof MONEY_BANK_TEXTS.en
type CloseTexts = typeof MONEY_CLOSE_TEXTS.en

/**
 * Affects types alone. A new table has to be added here and to `textTables`: one makes its keys
 * known to the compiler, the other makes them found at run time.
 */
declare module './core/strings' {
  interface Texts extends MoneyTexts, BankTexts, CloseTexts {}
}
