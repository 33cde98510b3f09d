/*
 * Lets the reader save all company records as one JSON file. A press fetches the export, hands it
 * to the browser under a name built from the company and the date, and reports the outcome in a
 * toast.
 */
import { Download } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { useAuth } from '../../core/auth'
import { errorOr } from '../../core/error-texts'
import { downloadBlob } from '../../core/open-file'
import { rpcFile } from '../../core/rpc'
import { Button } from '../../ui/button'
import { InfoTip } from '../../ui/info-tip'
import { Card, Row } from '../../ui/layout'
import { Spinner } from '../../ui/spinner'

/** An owner takes every record of the company along, in one file. */
export function DataDownloadCard() {
  const company = useAuth()?.boot?.company.name
  const [busy, setBusy] = useState(false)
  async function download() {
    setBusy(true)
    try {
      // The export has to arrive in full before the download starts, so a failed call saves no
      // file and goes straight to the error toast.
      downloadBlob(dataFileName(company), await rpcFile('export.all'))
      toast.success('Your data is downloading.')
    } catch (error) {
      toast.error(errorOr(error, "Couldn't download the data."))
    } finally {
      // Runs after success and failure alike; otherwise an error would leave the button disabled
      // and spinning.
      setBusy(false)
    }
  }
  return (
    <Card>
      <Row className="max-sm:flex-wrap">
        <span className="min-w-0 grow">
          <span className="flex items-center gap-1 font-semibold">
            Download everything
            <InfoTip label="About the download">
              Secret keys are left out, and what Hiring hides until a decision. So are sealed numbers,
              messages and the files themselves: the download says where to find them.
            </InfoTip>
          </span>
          <span className="block text-compact text-muted">Every record, in one file.</span>
        </span>
        <Button variant="outline" disabled={busy} onClick={download}>
          {busy ? <Spinner /> : <Download />}
          Download all data
        </Button>
      </Row>
    </Card>
  )
}

/** "Rupa Foods Ltd VexoKX data 2026-12-20.json" */
export function dataFileName(company = 'company', today = new Date()) {
  // Without the u flag, \w covers only ASCII letters, digits and underscore. The default parameter
  // catches a missing name, and the fallback here catches one that is empty after stripping.
  const name = company.replaceAll(/[^\w -]+/g, '').trim() || 'company'
  // The date is the UTC one: 01:00 on the 21st in Dhaka still gives the 20th.
  return `${name} VexoKX data ${today.toISOString().slice(0, 10)}.json`
}
