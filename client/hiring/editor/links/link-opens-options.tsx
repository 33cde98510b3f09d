/*
 * Edits the list of parts that a link hides, with a live preview beside the switches. It holds no
 * state of its own: each switch computes a new `hide` array and hands it to `onChange`, and the
 * parent's next render updates rows and preview together. The badges underneath come from the
 * job's steps and don't depend on `hide`.
 */
import { useId } from 'react'
import type { Job } from '../../../../model/hiring/job'
import { LINK_OPENS_OPTIONS, type LinkPart } from '../../../../model/hiring/link'
import { isCallStep } from '../../../../model/hiring/steps'
import { Badge } from '../../../ui/badge'
import { mergeClasses } from '../../../ui/merge-classes'
import { Switch } from '../../../ui/switch'
import { LinkOpensPreview } from './link-opens-preview'

interface LinkOpensOptionsProps {
  job: Job
  hide: LinkPart[]
  onChange(hide: LinkPart[]): void
}

/**
 * Its order sets the order of the rows and also that of the arrays which `turn` produces.
 */
const PARTS = Object.keys(LINK_OPENS_OPTIONS) as LinkPart[]

/** What a link shows before the form, what it always has, and how it looks. */
export function LinkOpensOptions({ job, hide, onChange }: LinkOpensOptionsProps) {
  const { settings, steps } = job
  // A call step is listed even without blocks; other steps need at least one block.
  const shown = steps.filter(step => isCallStep(step) || step.blocks.length > 0)
  // Rebuilds the whole list from `PARTS` instead of appending, so it can't hold duplicates and its
  // order doesn't depend on the clicks. Turning `how` off while `details` is hidden keeps both:
  // the first through `!isOn`, the second because `hide` has it.
  const turn = (part: LinkPart, isOn: boolean) =>
    onChange(PARTS.filter(one => (one === part ? !isOn : hide.includes(one))))
  return (
    <div className="grid items-start gap-6 sm:grid-cols-[minmax(0,1fr)_auto]">
      <div className="grid gap-4">
        <ul className="rounded-lg border border-line">
          {PARTS.map(part => (
            <OpensRow
              key={part}
              part={part}
              isOn={!hide.includes(part)}
              isMissing={part === 'intro' && !settings.formIntro}
              onTurn={isOn => turn(part, isOn)}
            />
          ))}
        </ul>
        <div>
          <p className="mb-2 font-medium text-compact">Always in this link</p>
          <div className="flex flex-wrap gap-1.5">
            {[
              'Sign in and consent',
              'Your details',
              ...shown.map(({ t }) => t || 'Step'),
              'Check and send',
            ].map((name, at) => (
              <Badge key={at}>{name}</Badge>
            ))}
          </div>
          <p className="mt-2 text-compact text-muted">
            Steps are changed in the Steps tab, for every link, not per link.
          </p>
        </div>
      </div>
      <LinkOpensPreview job={job} hide={hide} />
    </div>
  )
}

interface OpensRowProps {
  part: LinkPart
  isOn: boolean
  /** the job has nothing of it to show */
  isMissing: boolean
  /**
   * Takes true to show the part, the reverse of being in `hide`.
   */
  onTurn(isOn: boolean): void
}

/**
 * A missing part looks off and its switch is disabled, but `hide` stays as it was. Once the job
 * has a note, the row shows the stored choice again.
 */
function OpensRow({ part, isOn, isMissing, onTurn }: OpensRowProps) {
  const id = useId()
  const { title, on, off } = LINK_OPENS_OPTIONS[part]
  return (
    <li
      className={mergeClasses(
        'flex items-center gap-4 border-line border-t p-4 first:border-t-0',
        isMissing && 'opacity-60',
      )}
    >
      <label htmlFor={id} className="min-w-0 grow text-sm">
        <span className="font-medium">{title}</span>
        <span className="block text-compact text-muted">
          {isMissing ? 'No note yet. Add one in the Form tab.' : isOn ? on : off}
        </span>
      </label>
      <Switch id={id} checked={isOn && !isMissing} disabled={isMissing} onCheckedChange={onTurn} />
    </li>
  )
}
