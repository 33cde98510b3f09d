import { DialogFor } from '../../ui/dialog-for'
import { closePayDocs, usePayDocRequest } from './open-pay-docs'
import { PayDocPanel } from './pay-doc-panel'
import { PaySlipsPanel } from './pay-slips-panel'

/** Pay documents over whichever page asked for them. */
export const PayDocsOverlay = () => (
  <DialogFor value={usePayDocRequest()}>
    {(request, open) =>
      request.kind === 'slips' ? (
        <PaySlipsPanel month={request.month} open={open} onClose={closePayDocs} />
      ) : (
        <PayDocPanel request={request} open={open} onClose={closePayDocs} />
      )
    }
  </DialogFor>
)
