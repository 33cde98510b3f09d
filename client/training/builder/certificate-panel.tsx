/*
 * Edits the certificate rules of the course being built and shows a preview that follows each
 * change. The rules are read from course.rules.cert on every render and changed through
 * changeCertificate, so no copy of them is held here. The signer is separate: it comes in as
 * settings, which stand on every course's certificate, and goes back up through onSettings once
 * the dialog has saved. Turning the certificate off greys the preview and takes the editing cards
 * away.
 */
import { useState } from 'react'
import {
  type CertificateSettings,
  certDuration,
  certificatePreviewOf,
} from '../../../model/training/certificate'
import { courseMinutes } from '../../../model/training/lessons'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import { FormTextArea } from '../../ui/form/form-entries'
import { ToggleRow } from '../../ui/inputs/toggle-row'
import { Switch } from '../../ui/switch'
import { TitledCard } from '../../ui/titled-card'
import { CertificateArt } from '../certificates/certificate-art'
import { CertificateSignerDialog } from '../certificates/certificate-signer-dialog'
import type { CourseBuilder } from './use-course-builder'

interface CertificatePanelProps {
  builder: CourseBuilder
  /**
   * Undefined until the builder has loaded them. The signer card is left out for that time, while
   * the preview is drawn regardless.
   */
  settings: CertificateSettings | undefined
  /**
   * Takes the whole settings object, not a patch. CourseBuilder passes the setter of its loaded
   * data here, so the header, the tile and this panel all get the new signer from one value.
   */
  onSettings(next: CertificateSettings): void
}

/** Whether passing the course gives a certificate, and what stands on it. */
export function CertificatePanel({ builder, settings, onSettings }: CertificatePanelProps) {
  const { user } = useApp()
  const { course, changeCertificate } = builder
  // A course without cert rules reads as an empty object: the certificate is on, with score and
  // time shown. The flags name what is left out, hence the negations below. Hiding the score sends
  // noScore: true, and showing it again sends undefined rather than false, so the default is the
  // absence of a flag. An emptied text is sent as undefined too, and the '' default here gives the
  // text area a string to show.
  const { off, text = '', noScore, noTime } = course.rules.cert ?? {}
  return (
    <div className="grid max-w-[980px] gap-5">
      <header className="flex items-start gap-4">
        <div className="min-w-0 grow">
          <h2 className="font-semibold text-2xl tracking-[-0.02em]">Certificate</h2>
          <p className="mt-1 text-muted text-sm">
            What they get when they pass. Their name, the date, their score and a number anyone can check are
            filled in for each person.
          </p>
        </div>
        <Switch
          aria-label="Give a certificate"
          checked={!off}
          onCheckedChange={on => changeCertificate({ off: on ? undefined : true })}
        />
      </header>
      <div className={off ? 'opacity-45 grayscale' : undefined}>
        <CertificateArt certificate={certificatePreviewOf(course, settings, user.name)} />
      </div>
      <p className="text-compact text-muted">
        {off
          ? 'Off: passing this course gives no certificate.'
          : 'Preview with your name. Each person sees their own.'}
      </p>
      {!off && (
        <div className="grid gap-5 xl:grid-cols-2">
          <TitledCard title="What it says">
            <p className="mb-3 text-compact text-muted">
              One line under the course name about what they can now do. Empty: the course's one-line purpose.
            </p>
            <FormTextArea
              rows={2}
              maxLength={400}
              aria-label="What it says"
              value={text}
              placeholder={course.summary || 'For example: Can run a sales call from opening to close.'}
              onChange={next => changeCertificate({ text: next || undefined })}
            />
            <div className="mt-4 grid gap-2">
              <ToggleRow
                label="Show their score"
                on={!noScore}
                onChange={on => changeCertificate({ noScore: on ? undefined : true })}
              />
              <ToggleRow
                label="Show how long the course takes"
                hint={`About ${certDuration(courseMinutes(course.blocks)) || 'no time yet'}, from the lessons`}
                on={!noTime}
                onChange={on => changeCertificate({ noTime: on ? undefined : true })}
              />
            </div>
          </TitledCard>
          {settings && <SignedBy settings={settings} onSettings={onSettings} />}
        </div>
      )}
    </div>
  )
}

/**
 * Draws who signs. The name decides first: without one, the empty notice stands there even if sig
 * or typed is set. With a name, the image in sig wins over the typed signature, and with neither
 * only name and title appear. Without canEdit a note takes the button's place, and as that button
 * is the one way to open the dialog, it stays closed.
 */
function SignedBy({
  settings,
  onSettings,
}: {
  settings: CertificateSettings
  onSettings: CertificatePanelProps['onSettings']
}) {
  // Holds just whether the dialog is open. Saving and closing are reported apart: onSaved hands
  // the new settings up and onClose resets this flag, so the card redraws from its props and has
  // no second copy to keep in step.
  const [isChoosing, setChoosing] = useState(false)
  const { name, title, sig, typed, canEdit } = settings
  return (
    <TitledCard title="Signed by">
      <p className="mb-3 text-compact text-muted">The same on every course's certificate.</p>
      {name ? (
        <p className="text-sm">
          {sig ? (
            <img src={sig} alt="Their signature" className="mb-2 max-h-12 max-w-full dark:invert" />
          ) : (
            typed && <span className="mb-1 block font-serif text-2xl italic">{typed}</span>
          )}
          <span className="font-medium">{name}</span>
          <span className="block text-muted">{title || 'No title'}</span>
        </p>
      ) : (
        <p className="rounded-md border border-line-strong border-dashed p-3 text-muted text-sm">
          Nobody signs yet. Certificates show the company as the issuer until someone is set.
        </p>
      )}
      {canEdit ? (
        <Button variant="outline" size="sm" className="mt-4" onClick={() => setChoosing(true)}>
          {name ? 'Change signature or seal' : 'Set who signs'}
        </Button>
      ) : (
        <p className="mt-4 text-compact text-muted">An owner or the People admin sets who signs.</p>
      )}
      <CertificateSignerDialog
        open={isChoosing}
        settings={settings}
        onClose={() => setChoosing(false)}
        onSaved={onSettings}
      />
    </TitledCard>
  )
}
