/*
 * Offers a month's VAT registers as files: all together, one by one, or attached to the return.
 * Both components work through the object from `useRegisterFiles`, whose `busy` holds the key of
 * the running step. Given the same object, a job started in one blocks the buttons of the other.
 */
import { FileSpreadsheet, FileText, Paperclip } from 'lucide-react'
import type { VatRegister } from '../../../model/money/vat'
import { plural } from '../../../model/words'
import { Button } from '../../ui/button'
import { Spinner } from '../../ui/spinner'
import { useIsPhone } from '../../ui/use-media'
import { GroupHeading } from '../kit/group-heading'
import type { RegisterFiles } from './use-register-files'

/**
 * Calls `make` without a form, which stands for all the registers.
 */
export function DownloadAll({ files, disabled }: { files: RegisterFiles; disabled: boolean }) {
  const { busy, make, attach } = files
  const isPhone = useIsPhone()
  // Any running step counts, also a single register's: `busy` is then 'pdf:6.1', which turns these
  // buttons off without matching 'pdf', so no spinner shows here.
  const isOff = disabled || Boolean(busy)
  const all = isPhone ? '' : 'All as '
  return (
    <>
      <Button variant="outline" data-tour="vat-download" disabled={isOff} onClick={() => make('pdf')}>
        {busy === 'pdf' ? <Spinner /> : <FileText />}
        {all}PDF
      </Button>
      <Button variant="outline" disabled={isOff} onClick={() => make('xlsx')}>
        <FileSpreadsheet />
        {all}Excel
      </Button>
      <Button data-tour="vat-attach" disabled={isOff} onClick={attach}>
        {busy === 'attach' ? <Spinner /> : <Paperclip />}
        {isPhone ? 'Attach' : 'Attach to the VAT return'}
      </Button>
    </>
  )
}

/**
 * `as const` keeps the formats as literals; as plain strings they wouldn't fit `make`.
 */
const FORMATS = [
  ['pdf', 'PDF'],
  ['xlsx', 'Excel'],
] as const

export function RegisterDownloads({ registers, files }: { registers: VatRegister[]; files: RegisterFiles }) {
  // The spinner is found with the same `keyOf` that `make` uses: 'xlsx' and '6.2' give 'xlsx:6.2',
  // so just that button spins.
  const { busy, keyOf, make } = files
  // Leaves out the heading too. A register without rows is still listed and can be downloaded.
  if (!registers.length) return null
  return (
    <section>
      <GroupHeading tour="vat-one" title="Download a register" />
      <ul className="divide-y divide-line rounded-lg border border-line bg-card">
        {registers.map(({ form, title, title_bn, rows }) => (
          <li key={form} className="flex flex-wrap items-center gap-x-4 gap-y-2 px-4 py-3">
            <div className="min-w-0 grow basis-64">
              <p className="font-medium text-sm">
                Mushak-{form} · {title}
              </p>
              <p className="text-compact text-muted">
                {title_bn && (
                  <>
                    <span lang="bn">{title_bn}</span> ·{' '}
                  </>
                )}
                <span className="whitespace-nowrap">
                  {rows ? plural(rows, 'line') : 'Nothing this month'}
                </span>
              </p>
            </div>
            <div className="flex gap-2">
              {FORMATS.map(([format, name]) => (
                <Button
                  key={format}
                  variant="outline"
                  size="sm"
                  aria-label={`Mushak-${form} as ${name}`}
                  disabled={Boolean(busy)}
                  onClick={() => make(format, form)}
                >
                  {busy === keyOf(format, form) && <Spinner />}
                  {name}
                </Button>
              ))}
            </div>
          </li>
        ))}
      </ul>
    </section>
  )
}
