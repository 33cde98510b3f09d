import type { Module } from '../kernel/module'
import { bankKinds } from './bank/bank-records'
import { followCorrection, reopenLines } from './bank/undo-lines'
import { BooksKind } from './books'
import { Parties } from './contacts/party-records'
import { Proofs } from './entries/proofs'
import { bookSalaries } from './ledger/book-salaries'
import { Balances, CashMonths, Journals, Lines } from './ledger/ledger-records'
import { methods } from './methods'
import { DirectorFigures, Instruments } from './owners/founder-records'
import { BalanceChecks, Places } from './places/place-records'
import { OwnRates, RateChecks, SheetRates } from './rates/rate-records'
import { readRateSheet } from './rates/read-sheet'
import { sample } from './sample'

export const money: Module = {
  name: 'money',
  methods,
  kinds: [
    ...bankKinds,
    ...[BooksKind, Places, BalanceChecks, Parties, Journals, Lines, Balances, CashMonths],
    ...[Proofs, Instruments, DirectorFigures, SheetRates, OwnRates, RateChecks],
  ],
  jobs: [readRateSheet, bookSalaries],
  on: {
    'money.undone': reopenLines,
    'money.corrected': followCorrection,
    'payroll.decided'(call, { month }) {
      call.later(bookSalaries, { month }, { key: month })
    },
  },
  sample,
}
