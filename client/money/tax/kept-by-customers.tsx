import { useState } from 'react'
import { shortDate } from '../../../model/dates'
import type { CustomerWithholding } from '../../../model/money/tax'
import { rpc } from '../../core/rpc'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { FormModal } from '../../ui/form/form-modal'
import { InfoTip } from '../../ui/info-tip'
import { TitledCard } from '../../ui/titled-card'
import { CERTIFICATE, VatCertificateForm } from '../invoices/vat-certificate-form'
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
  const { party, party_id, vds_kept_p, vds_open_p, vds_beside_p } = customer
  const { tax_final_p, tax_adjustable_p, time_bar, expired } = customer
  const [isOpen, setOpen] = useState(false)
  const close = () => setOpen(false)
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
      {vds_beside_p > 0 && (
        <div>
          <Button size="sm" variant="outline" onClick={() => setOpen(true)}>
            {CERTIFICATE.title}
          </Button>
          <FormModal open={isOpen} onClose={close} wide {...CERTIFICATE}>
            <VatCertificateForm
              open={vds_beside_p}
              record={certificate => rpc('acc.party.certificate', party_id, certificate)}
              onClose={close}
            />
          </FormModal>
        </div>
      )}
    </li>
  )
}
