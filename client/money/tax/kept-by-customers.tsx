import { shortDate } from '../../../model/dates'
import type { CustomerWithholding } from '../../../model/money/tax'
import { Badge } from '../../ui/badge'
import { InfoTip } from '../../ui/info-tip'
import { TitledCard } from '../../ui/titled-card'
import { Figure } from './withholding'

export const KeptByCustomers = ({ customers }: { customers: CustomerWithholding[] }) => (
  <TitledCard
    title="Kept by customers"
    info={
      <InfoTip>
        VAT a customer kept needs their Mushak 6.6 before the time bar, or the credit is lost.
      </InfoTip>
    }
  >
    {customers.length ? (
      <ul className="divide-y divide-line">
        {customers.map(customer => (
          <Customer key={customer.party} customer={customer} />
        ))}
      </ul>
    ) : (
      <p className="text-muted text-sm">Nothing in this period yet.</p>
    )}
  </TitledCard>
)

function Customer({ customer }: { customer: CustomerWithholding }) {
  const { party, vds_kept_p, vds_open_p, tax_final_p, tax_adjustable_p, time_bar, expired } = customer
  return (
    <li className="grid gap-2 py-3 text-sm">
      <p className="flex flex-wrap items-center gap-2 font-medium">
        {party}
        {vds_open_p > 0 &&
          (expired ? (
            <Badge tone="bad">Past the time bar</Badge>
          ) : (
            <Badge tone="warn">Collect by {shortDate(time_bar)}</Badge>
          ))}
      </p>
      <dl className="flex flex-wrap gap-x-8 gap-y-2">
        {vds_kept_p > 0 && (
          <>
            <Figure label="VAT they kept" amount={vds_kept_p} />
            <Figure label="VAT certificates (6.6) still to collect" amount={vds_open_p} strong />
          </>
        )}
        {tax_final_p > 0 && <Figure label="Final (minimum) tax" amount={tax_final_p} />}
        {tax_adjustable_p > 0 && <Figure label="Adjustable tax" amount={tax_adjustable_p} />}
      </dl>
    </li>
  )
}
