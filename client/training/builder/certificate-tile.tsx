/*
 * Draws a small certificate in the builder's side column and opens the certificate panel when
 * pressed. It reads the same course and settings as that panel, so both show the same preview, and
 * it keeps no state of its own.
 */
import { Award } from 'lucide-react'
import { type CertificateSettings, certificatePreviewOf } from '../../../model/training/certificate'
import { useApp } from '../../core/app-context'
import { mergeClasses } from '../../ui/merge-classes'
import { CertificateArt } from '../certificates/certificate-art'
import type { CourseBuilder } from './use-course-builder'

interface CertificateTileProps {
  builder: CourseBuilder
  settings: CertificateSettings | undefined
}

/** What they get when they pass. */
export function CertificateTile({ builder, settings }: CertificateTileProps) {
  const { user } = useApp()
  // showsCertificate marks the tile as the current place. For aria-current, false is turned into
  // undefined, as React would otherwise write the attribute out as "false".
  const { course, showsCertificate, openCertificate } = builder
  // Missing cert rules count as on. The tile can still be pressed when off, because the switch
  // that turns the certificate on again is in the panel.
  const isOff = Boolean(course.rules.cert?.off)
  return (
    <section>
      <h2 className="mb-2 font-semibold text-sm">When they pass</h2>
      <button
        type="button"
        aria-current={showsCertificate || undefined}
        onClick={openCertificate}
        className={mergeClasses(
          'grid w-full gap-2 rounded-lg border border-line bg-card p-2 text-left transition-colors hover:bg-hover',
          showsCertificate && 'border-violet ring-3 ring-violet/15',
        )}
      >
        <span aria-hidden="true" className={isOff ? 'opacity-40 grayscale' : undefined}>
          <CertificateArt certificate={certificatePreviewOf(course, settings, user.name)} />
        </span>
        <span className="flex items-center gap-2 px-1 text-sm">
          <Award aria-hidden="true" className="size-4 text-muted" />
          <span className="grow font-medium">Certificate</span>
          <span className={isOff ? 'text-muted' : 'text-good'}>{isOff ? 'Off' : 'On'}</span>
        </span>
      </button>
    </section>
  )
}
