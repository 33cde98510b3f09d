/*
 * Lays out one section of a pack as a card: heading and intro, then figures, then tables. Each
 * figure goes through PackFigureCard, which has one shape for phones and one for wider screens,
 * and each table goes to PackTableView. A lone table gets no heading of its own here.
 */
import type { PackFigure, PackSection } from '../../../../model/money/packs'
import { Disclosure } from '../../../ui/form/disclosure'
import { useIsPhone } from '../../../ui/use-media'
import { MoneyAmount } from '../../kit/money-amount'
import { PackTableView } from './pack-table'

/**
 * Figure labels and table titles serve as React keys, so each must be unique within its section.
 */
export const PackSectionCard = ({ section }: { section: PackSection }) => (
  <section className="min-w-0 rounded-lg border border-line bg-card p-4 sm:p-6">
    <h3 className="font-semibold text-base">{section.heading}</h3>
    <p className="text-compact text-muted">{section.intro}</p>
    {section.figures.length > 0 && (
      <ul className="mt-4 grid grid-cols-1 gap-2 sm:grid-cols-2 sm:gap-3 lg:grid-cols-3">
        {section.figures.map(figure => (
          <PackFigureCard key={figure.label} figure={figure} />
        ))}
      </ul>
    )}
    {section.tables.map(table => (
      <div key={table.title} className="mt-4">
        {section.tables.length > 1 && <h4 className="mb-1 font-medium text-sm">{table.title}</h4>}
        <PackTableView table={table} />
      </div>
    ))}
  </section>
)

/** On phones a row that says more once it's pressed: six cards would push the tables off the screen. */
function PackFigureCard({ figure }: { figure: PackFigure }) {
  const isPhone = useIsPhone()
  const { label, value_p, text, explain, formula } = figure
  // Compared with undefined, not tested for truth, so an amount of 0 still shows as money and text
  // is used only where there is no amount.
  const value = value_p === undefined ? text : <MoneyAmount p={value_p} tone />
  // Shared by both shapes below. The full stop after the formula is added here, so the formula's
  // text should come without one.
  const about = (
    <>
      <p className="text-compact text-muted">{explain}</p>
      {formula && (
        <Disclosure title="How it's worked out" className="mt-1">
          <p className="text-compact text-muted">{formula}.</p>
        </Disclosure>
      )}
    </>
  )
  if (isPhone)
    return (
      <li>
        <Disclosure
          card
          title={
            <>
              <span className="min-w-0 grow text-left">{label}</span>
              <span className="num font-semibold">{value}</span>
            </>
          }
        >
          {about}
        </Disclosure>
      </li>
    )
  return (
    <li className="rounded-md border border-line p-4">
      <p className="text-compact text-muted">{label}</p>
      <p className="num my-0.5 font-semibold text-xl">{value}</p>
      {about}
    </li>
  )
}
