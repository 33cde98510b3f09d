/*
 * Lists the VAT and tax that each customer kept back, and lets somebody record a VAT certificate
 * for it. The amounts arrive already worked out; the code only decides which figures, badge and
 * button to show from whether they are above zero. Each customer row opens its own form, which
 * records through acc.party.certificate with that row's party_id.
 */
import { useState } from 'react'
import { shortDate } from '../../../model/dates'
import type { CustomerWithholding } from '../../../model/money/tax'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { FormModal } from '../../ui/form/form-modal'
import { InfoTip } from '../../ui/info-tip'
import { TitledCard } from '../../ui/titled-card'
import { VatCertificateForm } from '../invoices/vat-certificate-form'
import { Figure } from './withholding'

export const KeptByCustomers = ({ customers }: { customers: CustomerWithholding[] }) => (
  <TitledCard title={translate('tax.kept')} info={<InfoTip>{translate('tax.kept.desc')}</InfoTip>}>
    {customers.length ? (
      <ul className="divide-y divide-line">
        {customers.map(customer => (
          <Customer key={customer.party} customer={customer} />
        ))}
      </ul>
    ) : (
      <p className="text-muted text-sm">{translate('tax.empty')}</p>
    )}
  </TitledCard>
)

function Customer({ customer }: { customer: CustomerWithholding }) {
  // Three separate amounts steer the VAT side of the row: vds_kept_p shows the figures, vds_open_p
  // the badge, and vds_beside_p the certificate button. With 1,000 kept and 0 open, both figures
  // still appear but no badge.
  const { party, party_id, vds_kept_p, vds_open_p, vds_beside_p } = customer
  const { tax_final_p, tax_adjustable_p, time_bar, expired } = customer
  // Kept per row, so opening one customer's form leaves the others closed.
  const [isOpen, setOpen] = useState(false)
  // Shared by the modal and the form inside it, so both close the same way. On the form, open is
  // an amount, vds_beside_p, and not the flag that the modal takes under the same name.
  const close = () => setOpen(false)
  return (
    <li className="grid gap-2 py-3 text-sm">
      <p className="flex flex-wrap items-center gap-2 font-medium">
        {party}
        {vds_open_p > 0 &&
          (expired ? (
            <Badge tone="bad">{translate('tax.expired')}</Badge>
          ) : (
            <Badge tone="warn">{translate('tax.collectBy', { d: shortDate(time_bar) })}</Badge>
          ))}
      </p>
      <dl className="flex flex-wrap gap-x-8 gap-y-2">
        {vds_kept_p > 0 && (
          <>
            <Figure label={translate('inv.vatKept')} amount={vds_kept_p} />
            <Figure label={translate('inv.toCollect')} amount={vds_open_p} strong />
          </>
        )}
        {tax_final_p > 0 && <Figure label={translate('inv.final')} amount={tax_final_p} />}
        {tax_adjustable_p > 0 && <Figure label={translate('inv.adjustable')} amount={tax_adjustable_p} />}
      </dl>
      {vds_beside_p > 0 && (
        <div>
          <Button size="sm" variant="outline" onClick={() => setOpen(true)}>
            {translate('inv.cert')}
          </Button>
          <FormModal
            open={isOpen}
            onClose={close}
            wide
            title={translate('inv.cert')}
            desc={translate('inv.certDesc')}
          >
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
