/*
 * Renders an icon button that saves a table as CSV and, where `pdf` is given, a second one for a
 * PDF. Both run through the same useStep, so while one works both are disabled and its own icon
 * pulses.
 */
import { Download, FileText } from 'lucide-react'
import type { ComponentProps } from 'react'
import { useStep } from '../form/use-saving'
import { ICON_BUTTON } from '../toolbar'

interface DownloadButtonsProps {
  /** saves the table as CSV */
  onClick(): unknown
  label?: string
  pdf?(): Promise<unknown>
}

/** Hands a screen's table out as a file; stands at the end of its filter bar. */
export function DownloadButtons({ onClick, label = 'Download as CSV', pdf }: DownloadButtonsProps) {
  const { busy, step } = useStep()
  // The async wrapper makes a promise of whatever onClick returns, and turns an error it throws
  // into a rejection.
  const csv = (
    <FileButton label={label} disabled={Boolean(busy)} onClick={() => step('csv', async () => onClick())}>
      <Download className={busy === 'csv' ? 'animate-pulse' : ''} aria-hidden="true" />
    </FileButton>
  )
  if (!pdf) return csv
  return (
    <div className="flex flex-wrap justify-end">
      {csv}
      <FileButton label="Download as PDF" disabled={Boolean(busy)} onClick={() => step('pdf', pdf)}>
        <FileText className={busy === 'pdf' ? 'animate-pulse' : ''} aria-hidden="true" />
      </FileButton>
    </div>
  )
}

const FileButton = ({ label, ...rest }: ComponentProps<'button'> & { label: string }) => (
  <button type="button" aria-label={label} title={label} className={ICON_BUTTON} {...rest} />
)
