import type { PackFigure, PackSection } from '../../../../model/money/packs'
import { formatMoney } from '../../../../model/money-text'
import type { Poisha } from '../../../../model/poisha'
import { StatementTable } from '../../../ui/charts/statement-table'
import { Disclosure } from '../../../ui/form/disclosure'
import { MoneyAmount } from '../../kit/money-amount'

export const PackSectionCard = ({ section }: { section: PackSection }) => (
  <section className="min-w-0 rounded-lg border border-line bg-card p-4 sm:p-6">
    <h3 className="font-semibold text-base">{section.heading}</h3>
    <p className="text-compact text-muted">{section.intro}</p>
    {section.figures.length > 0 && (
      <ul className="mt-4 grid grid-cols-1 gap-3 sm:grid-cols-2 lg:grid-cols-3">
        {section.figures.map(figure => (
          <PackFigureCard key={figure.label} figure={figure} />
        ))}
      </ul>
    )}
    {section.tables.map(({ title, columns, rows }) => (
      <div key={title} className="mt-4">
        {section.tables.length > 1 && <h4 className="mb-1 font-medium text-sm">{title}</h4>}
        <StatementTable
          caption={title}
          columns={columns}
          lines={rows.map(({ values_p, ...row }) => ({ ...row, values: values_p }))}
          format={value => (value ? formatMoney(value as Poisha, { decimals: 0, sign: 'parens' }) : '–')}
        />
      </div>
    ))}
  </section>
)

const PackFigureCard = ({ figure: { label, value_p, text, explain, formula } }: { figure: PackFigure }) => (
  <li className="rounded-md border border-line p-4">
    <p className="text-compact text-muted">{label}</p>
    <p className="num my-0.5 font-semibold text-xl">
      {value_p === undefined ? text : <MoneyAmount p={value_p} tone />}
    </p>
    <p className="text-compact text-muted">{explain}</p>
    {formula && (
      <Disclosure title="How it's worked out" className="mt-1">
        <p className="text-compact text-muted">{formula}.</p>
      </Disclosure>
    )}
  </li>
)
