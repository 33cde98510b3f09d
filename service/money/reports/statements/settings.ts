/*
 * Keeps the framework and the way expenses are grouped as a single stored setting with history;
 * `ifrs_sme` and `nature` are its defaults.
 */
import type { ExpensesBy, Framework } from '../../../../model/money/statements'
import { single } from '../../../kernel/single'
import { kind } from '../../../kernel/store/kind'

interface StatementSettings {
  framework: Framework
  expenses_by: ExpensesBy
}

export const StatementSettingsKind = kind<StatementSettings>('acc_statement_settings', {
  area: 'money',
  history: true,
})

export const statementSettings = single<StatementSettings>(StatementSettingsKind, 'statements', {
  framework: 'ifrs_sme',
  expenses_by: 'nature',
})
