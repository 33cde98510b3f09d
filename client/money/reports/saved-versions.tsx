/*
 * Lists the saved versions of one report kind and lets people with finance rights mark them final,
 * update them or withdraw them. The list loads by kind and hands the id of a clicked version to
 * its parent, which then shows that version's figures. The banner over an opened version uses the
 * same status labels and out-of-date notice as the rows, so both describe a version alike. Each
 * action goes to the server by version id and reports its success in a toast.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { dayOfMoment, shortDate } from '../../../model/dates'
import type { ReportSnapshot } from '../../../model/money/report-versions'
import type { ReportKind } from '../../../model/money/reports'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { DialogForm } from '../../ui/form/dialog-form'
import { FormModal } from '../../ui/form/form-modal'
import { LinkButton } from '../../ui/form/link-button'
import { ReasonForm } from '../../ui/form/reason-form'
import { useSaving, useStep } from '../../ui/form/use-saving'
import { InfoTip } from '../../ui/info-tip'
import type { Tone } from '../../ui/tones'
import { useMoneyRights } from '../kit/money-section'
import { daysText } from './days-text'

interface SavedVersionsListProps {
  kind: ReportKind
  /**
   * Gets the version's id; loading its figures is the caller's work.
   */
  onShow(id: string): void
}

/** What was kept of a report, and whether the books have moved on since. */
export function SavedVersionsList({ kind, onShow }: SavedVersionsListProps) {
  const { data } = useLoaded(() => rpc('acc.snapshot.list', kind), [kind], {
    seenAs: `money:versions:${kind}`,
  })
  // Checks the kind again so that a list still held from another report never shows under this
  // one.
  const items = data?.items.filter(version => version.kind === kind)
  // Hides the whole section, heading included, both while nothing has loaded and when the list is
  // empty.
  if (!items?.length) return null
  return (
    <section data-tour="rep-versions" className="mt-8">
      <h2 className="mb-3 flex items-center gap-1 font-semibold text-base">
        Saved versions
        <InfoTip>
          A saved version keeps its figures for good. When later entries change them it says so; Update makes
          a new version and shows what moved.
        </InfoTip>
      </h2>
      <ul className="divide-y divide-line rounded-lg border border-line bg-card">
        {items.map(version => (
          <VersionRow key={version.id} version={version} onShow={() => onShow(version.id)} />
        ))}
      </ul>
    </section>
  )
}

function VersionRow({ version, onShow }: { version: ReportSnapshot; onShow(): void }) {
  // Final or Draft matters only for the 'fs' kind, and the actions need both finance rights and
  // the 'published' status. A replaced or withdrawn version can still be opened from its row but
  // offers no further steps.
  const { kind, params, by, published_at, provisional, status, status_reason, final } = version
  const { finance } = useMoneyRights()
  return (
    <li className="flex flex-wrap items-center gap-x-4 gap-y-2 px-4 py-3 text-sm">
      <button type="button" onClick={onShow} className="group min-w-0 grow basis-56 text-left">
        <span className="block font-medium group-hover:underline">{daysText(params)}</span>
        <span className="block text-compact text-muted">
          {by && `${by} · `}saved {shortDate(dayOfMoment(published_at))}
          {provisional && ' · before setup finished'}
        </span>
      </button>
      <OutOfDate version={version} />
      <Badge tone={STATUSES[status].tone}>
        {STATUSES[status].label}
        {status === 'superseded' && ` · ${status_reason}`}
      </Badge>
      {kind === 'fs' &&
        (final ? <Badge tone="good">Final · {final.by}</Badge> : <Badge tone="warn">Draft</Badge>)}
      {finance && status === 'published' && <VersionActions version={version} />}
    </li>
  )
}

/**
 * Typed as a Record over the status, so a status added to the model fails to compile until it has
 * a label and a tone here. The row and the banner both read it.
 */
const STATUSES: Record<ReportSnapshot['status'], { label: string; tone: Tone }> = {
  published: { label: 'Saved', tone: 'good' },
  superseded: { label: 'Replaced', tone: 'neutral' },
  void: { label: 'Withdrawn', tone: 'bad' },
}

/**
 * Here stale is a count of entries, not a flag: 3 reads as 3 entries changed these numbers, while
 * 0 shows nothing. Replaced and withdrawn versions stay silent, since their badge already tells
 * that they no longer stand.
 */
function OutOfDate({ version: { stale, status } }: { version: ReportSnapshot }) {
  if (!stale || status !== 'published') return null
  return (
    <span className="text-compact text-warn">
      Out of date: {plural(stale, 'entry', 'entries')} changed these numbers
    </span>
  )
}

/**
 * Rendered only for published versions. Marking final is further limited to financial statements
 * that are neither final already nor out of date, so a count of even 1 stale entry removes that
 * button until the figures are updated.
 */
function VersionActions({ version: { id, kind, final, stale } }: { version: ReportSnapshot }) {
  // One state serves both dialogs, so at most one is open, and undefined closes either.
  const [asking, setAsking] = useState<'final' | 'void'>()
  const { busy, step } = useStep()
  const close = () => setAsking(undefined)
  // Runs at once, without a dialog. The button is disabled while the step is busy, which keeps a
  // second click from asking for another regeneration.
  const update = () =>
    step('update', async () => {
      // The count of changed figures picks the message: 2 gives a text with the number, 0 says
      // that the figures came out the same.
      const { changed } = await rpc('acc.snapshot.regenerate', id)
      toast.success(
        changed ? `Updated: ${plural(changed, 'figure')} changed.` : 'Updated, with the same figures.',
      )
    })
  return (
    <div className="flex flex-wrap gap-2">
      {kind === 'fs' && !final && !stale && (
        <Button variant="outline" size="sm" onClick={() => setAsking('final')}>
          Mark final
        </Button>
      )}
      <Button variant="outline" size="sm" disabled={Boolean(busy)} onClick={update}>
        Update with new figures
      </Button>
      <Button variant="ghost" size="sm" onClick={() => setAsking('void')}>
        Withdraw version
      </Button>
      <FormModal
        open={asking === 'final'}
        onClose={close}
        title="Mark these financial statements final?"
        desc="Their PDF then says Final, approved by you, instead of Draft. This can't be undone."
      >
        <Confirm
          label="Mark final"
          run={() => rpc('acc.statements.final', id)}
          done="Marked final."
          onClose={close}
        />
      </FormModal>
      <FormModal
        open={asking === 'void'}
        onClose={close}
        title="Withdraw this version?"
        desc="It stays in the list, marked Withdrawn, with your reason."
      >
        <ReasonForm
          question="Why are you withdrawing it?"
          placeholder="For example: sent with a wrong figure"
          label="Withdraw version"
          destructive
          maxLength={300}
          run={reason => rpc('acc.snapshot.void', id, reason)}
          onDone={() => toast.success('Version withdrawn.')}
          onClose={close}
        />
      </FormModal>
    </div>
  )
}

interface ConfirmProps {
  label: string
  /**
   * The resolved value is ignored; only success or failure counts.
   */
  run(): Promise<unknown>
  done: string
  onClose(): void
}

/**
 * A dialog body for an action that needs a yes and nothing more. It shows the done text and closes
 * when run succeeds; when it fails the dialog stays open with the error, so the user can try again
 * or cancel.
 */
export function Confirm({ label, run, done, onClose }: ConfirmProps) {
  const { busy, error, save } = useSaving()
  return (
    <DialogForm
      busy={busy}
      error={error}
      label={label}
      onClose={onClose}
      onSave={() =>
        save(run, () => {
          toast.success(done)
          onClose()
        })
      }
    >
      {null}
    </DialogForm>
  )
}

/** Over the figures of a saved version. */
export function VersionBanner({ version, onBack }: { version: ReportSnapshot; onBack(): void }) {
  // The banner offers no actions, only the way back. For a replaced version the reason stands in
  // brackets after the label.
  const { status, status_reason, published_at } = version
  const { label, tone } = STATUSES[status]
  return (
    <div className="mb-6 flex flex-wrap items-center gap-x-4 gap-y-2 rounded-lg border border-line bg-surface px-4 py-3 text-sm">
      <span className="font-medium">Version saved {shortDate(dayOfMoment(published_at))}</span>
      <Badge tone={tone}>
        {label}
        {status === 'superseded' && ` (${status_reason})`}
      </Badge>
      <OutOfDate version={version} />
      <span className="ml-auto">
        <LinkButton onClick={onBack}>Back to today's figures</LinkButton>
      </span>
    </div>
  )
}
