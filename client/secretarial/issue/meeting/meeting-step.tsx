/*
 * Folds the fields for time, place and attendance under a button that sums them up in one line. It
 * starts unfolded if a decided meeting has no end time, and unfolds again when that time goes
 * missing or is asked for. The parent asks by raising `asked`, which also scrolls the section into
 * view. The summary is read from `pack.context`, the fields write through the editor.
 */
import { ChevronDown } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { isDecided } from '../../../../model/secretarial/issue/draft'
import type { IssuePack } from '../../../../model/secretarial/issue/pack'
import { mergeClasses } from '../../../ui/merge-classes'
import { Collapse } from '../../../ui/motion'
import { StepSection } from '../../../ui/step-section'
import type { DecisionEditing } from '../use-decision-editor'
import { AttendanceFields } from './attendance-fields'
import { MeetingPlaceFields } from './meeting-place-fields'

interface MeetingStepProps {
  editing: DecisionEditing
  step: number
  /** grows when somebody is to give the time at which the meeting ended */
  asked: number
}

/** Time, place and who was there: folded, since most of it goes without saying. */
export function MeetingStep({ editing, step, asked }: MeetingStepProps) {
  const { draft, context } = editing.pack
  // An empty string counts as missing too, so clearing the time asks for it again.
  const lacksEnd = isDecided(draft) && !draft.meeting.end
  const { isOpen, toggle, section } = useUnfolding(lacksEnd, asked)
  return (
    <StepSection step={step} title="The meeting" hint="Time, place and who was there.">
      <div ref={section} className="scroll-mt-4 rounded-lg border border-line-strong">
        <button
          type="button"
          aria-expanded={isOpen}
          onClick={toggle}
          className="no-hit -outline-offset-2 flex w-full items-center gap-3 rounded-lg px-3.5 py-3 text-left transition-colors hover:bg-hover"
        >
          <span className="min-w-0 grow">
            <span className="block font-medium text-sm">Details</span>
            <span className="block text-compact text-muted">{summaryOf(context)}</span>
          </span>
          <ChevronDown
            aria-hidden="true"
            className={mergeClasses(
              'size-4 shrink-0 text-faint transition-transform duration-200',
              isOpen && 'rotate-180',
            )}
          />
        </button>
        <Collapse open={isOpen}>
          <div className="grid grid-cols-1 gap-4 border-line border-t px-3.5 py-4">
            <MeetingPlaceFields editing={editing} />
            <AttendanceFields editing={editing} />
          </div>
        </Collapse>
      </div>
    </StepSection>
  )
}

/** Opens by itself once something is missing in it, and comes into view when that is asked for. */
function useUnfolding(lacksEnd: boolean, asked: number) {
  const [isOpen, setOpen] = useState(lacksEnd)
  // The values of the last render, kept to notice a change while rendering. React then renders
  // again before it shows anything, so the section doesn't appear folded for a moment, as it could
  // with an effect.
  const [seen, setSeen] = useState({ lacksEnd, asked })
  if (seen.lacksEnd !== lacksEnd || seen.asked !== asked) {
    // Has to happen on every difference, even if nothing opens; otherwise the condition would stay
    // true and the render would repeat without end.
    setSeen({ lacksEnd, asked })
    // Only ever opens. Giving the end time turns `lacksEnd` false, and folding then would take the
    // fields away from under the person filling them in. If somebody folds the section by hand,
    // the next rise of `asked` opens it again while the time is still missing.
    if (lacksEnd) setOpen(true)
  }
  const section = useRef<HTMLDivElement>(null)
  useEffect(() => {
    // Zero means that nobody has asked yet, so the page stays where it is at mount.
    if (asked) section.current?.scrollIntoView({ block: 'start', behavior: 'smooth' })
  }, [asked])
  return { isOpen, toggle: () => setOpen(!isOpen), section }
}

/** "11:00, House 7 · 3 of 4 directors" */
function summaryOf({ kind, m, C }: IssuePack['context']) {
  // Keeps the venue up to its first comma or line break: “House 7, Road 3” becomes “House 7”. If
  // nothing is left of it, the next line falls back to the registered office.
  const [place] = (m.venue ?? '').split(/[\n,]/)
  const where = m.mode === 'virtual' ? 'by video' : place?.trim() || 'registered office'
  // A list that was never set counts as everybody, so 4 directors give “4 of 4”. An empty list is
  // a real answer and gives “0 of 4”.
  const present = m.present?.length ?? C.directors.length
  // Empty parts drop out before joining, so no stray comma or dot is left: an AGM without a time
  // shows just its place.
  return [
    [m.time, where].filter(Boolean).join(', '),
    kind === 'board' && `${present} of ${C.directors.length} directors`,
  ]
    .filter(Boolean)
    .join(' · ')
}
