/*
 * Shows one shared folder to whoever opens the link, and lets them download it. The token is all
 * that identifies the folder: AuditPage loads the details with it, and Folder sends it again to
 * get the file. Folder is drawn only once the details are there.
 */
import { Download } from 'lucide-react'
import { shortDate } from '../../../../model/dates'
import type { SharedFolder } from '../../../../model/money/audit-folders'
import { plural } from '../../../../model/words'
import { downloadFile } from '../../../core/open-file'
import { rpc } from '../../../core/rpc'
import { sizeText } from '../../../core/sizes'
import { useLoaded } from '../../../core/use-loaded'
import { BrandLockup } from '../../../ui/brand/brand-lockup'
import { Button } from '../../../ui/button'
import { useStep } from '../../../ui/form/use-saving'
import { Loading } from '../../../ui/loading'
import { ErrorState } from '../../../ui/states'

/** The one folder that a company shared with its auditor, who needs no account. */
export function AuditPage({ token }: { token: string }) {
  // The token is listed as a dependency, so a different one loads its own folder. The error is
  // shown only while there is no data, and with neither of them the page counts as loading.
  const { data, error, reload } = useLoaded(() => rpc('acc.audit.get', token), [token], { live: false })
  return (
    <main className="quiet-scroll h-full overflow-y-auto">
      <div className="mx-auto max-w-[560px] px-5 py-8">
        <div className="mb-8">
          <BrandLockup />
        </div>
        {data ? (
          <Folder token={token} folder={data} />
        ) : error ? (
          <ErrorState compact title="This link doesn't work" error={error} retry={() => void reload()} />
        ) : (
          <Loading label="Opening the folder" />
        )}
      </div>
    </main>
  )
}

function Folder({ token, folder }: { token: string; folder: SharedFolder }) {
  const { company, as_of, files, size, expires_at } = folder
  // Disables the button until the download step has ended, so a second click can't start another.
  const { busy, step } = useStep()
  // Each click asks for the file anew with the token; the details hold nothing to download from.
  // The expiry day is only displayed here and isn't compared with today.
  return (
    <section className="rounded-lg border border-line bg-card p-6">
      <p className="text-muted text-sm">{company}</p>
      <h1 className="mt-1 font-semibold text-xl">Books up to {shortDate(as_of)}</h1>
      <p className="mt-2 text-muted text-sm">
        {plural(files, 'file')}, {sizeText(size)}: statements, the ledger month by month, who owes whom, VAT
        and tax, and the papers behind the entries.
      </p>
      <Button
        className="mt-6"
        disabled={Boolean(busy)}
        onClick={() => step('open', async () => downloadFile(await rpc('acc.audit.open', token)))}
      >
        <Download />
        Download the folder
      </Button>
      <p className="mt-4 text-compact text-muted">
        This link works until {shortDate(expires_at)}. Don't pass it on.
      </p>
    </section>
  )
}
