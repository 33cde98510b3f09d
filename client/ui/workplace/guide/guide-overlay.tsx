/*
 * Draws a guide in one of two forms, a small pill or an open panel with a list of missions, or
 * nothing when it is off. State and ticks belong to the guide object passed in: the buttons here
 * call its show and startAgain, and the new state comes back with the next render. Nothing here
 * ticks a mission; that is left to whoever holds the guide. One calculation of progress feeds the
 * ring in both forms.
 */
import { Check, ChevronDown } from 'lucide-react'
import { AnimatePresence, motion } from 'motion/react'
import { Button } from '../../button'
import { mergeClasses } from '../../merge-classes'
import { ICON_BUTTON } from '../../toolbar'
import { ShareRing } from '../share-ring'
import type { Guide, GuideMission } from './use-guide'

/**
 * Generic so that onShow gets the caller's own kind of mission back, with whatever fields it has
 * beyond id, label and at.
 */
interface GuideOverlayProps<Mission extends GuideMission> {
  guide: Guide<Mission>
  title: string
  /** once everything is ticked */
  allDone: string
  /** how far somebody is, while it's small */
  progress: string
  /**
   * Gets the whole mission, not just its id; the button that calls it is there only while that
   * mission isn't done.
   */
  onShow(mission: Mission): void
  tour?: string
  /** says in which corner it stands */
  className: string
}

/**
 * Shared by both forms, so that one sinks away and fades before the other rises in its place.
 */
const SLIDE = { initial: { opacity: 0, y: 16 }, animate: { opacity: 1, y: 0 }, exit: { opacity: 0, y: 16 } }

/** Things to do once; each ticks itself when it's done. */
export function GuideOverlay<Mission extends GuideMission>({
  guide,
  title,
  allDone,
  progress,
  onShow,
  tour,
  className,
}: GuideOverlayProps<Mission>) {
  // show also keeps the state on the device, so a guide that was shrunk or stopped is still so
  // after a reload.
  const { missions, state, show, count } = guide
  // count covers just the missions passed in, so kept ids of others can't push it past their
  // number.
  const isAllDone = count === missions.length
  // 3 of 5 missions give a value of 0.6, and isDone turns true only at 5 of 5.
  const ring = { value: count / missions.length, isDone: isAllDone }
  // Returns before AnimatePresence is drawn, so stopping the guide removes it at once, without the
  // exit slide.
  if (state === 'off') return null
  return (
    <div data-tour={tour} className={mergeClasses('fixed z-30', className)}>
      <AnimatePresence mode="wait" initial={false}>
        {state === 'min' ? (
          <motion.button
            {...SLIDE}
            key="min"
            type="button"
            onClick={() => show('open')}
            className="flex items-center gap-2 rounded-full border border-line bg-card py-1.5 pr-4 pl-1.5 font-medium text-compact shadow-md hover:bg-hover"
          >
            <ShareRing {...ring} size={32} />
            {isAllDone ? 'Guide done' : progress}
          </motion.button>
        ) : (
          <motion.section
            {...SLIDE}
            key="open"
            aria-label="Hands-on guide"
            className="w-[300px] max-w-full rounded-lg border border-line bg-card shadow-md"
          >
            <header className="flex items-center gap-3 p-3">
              <ShareRing {...ring} size={34} />
              <div className="min-w-0 grow">
                <p className="font-semibold text-sm">{isAllDone ? "You've got it" : title}</p>
                <p className="text-muted text-xs">
                  {isAllDone ? allDone : 'Each one ticks itself when you do it.'}
                </p>
              </div>
              <button
                type="button"
                aria-label="Shrink the guide"
                className={ICON_BUTTON}
                onClick={() => show('min')}
              >
                <ChevronDown />
              </button>
            </header>
            <Missions guide={guide} onShow={onShow} />
            <footer className="flex justify-between border-line border-t p-2">
              <Button variant="ghost" size="sm" onClick={() => show('off')}>
                Stop guide
              </Button>
              {isAllDone && (
                <Button variant="ghost" size="sm" onClick={guide.startAgain}>
                  Start again
                </Button>
              )}
            </footer>
          </motion.section>
        )}
      </AnimatePresence>
    </div>
  )
}

/**
 * Kept apart from the frame around it; it needs the guide for the ticks and onShow for its
 * buttons.
 */
function Missions<Mission extends GuideMission>({
  guide,
  onShow,
}: Pick<GuideOverlayProps<Mission>, 'guide' | 'onShow'>) {
  // The first one not done in list order, whatever was done after it: with the first and third
  // ticked, the second is highlighted. Once all are done this is undefined and no row matches.
  const next = guide.missions.find(({ id }) => !guide.isDone(id))
  return (
    <ul className="quiet-scroll max-h-[50dvh] overflow-y-auto px-2 pb-2">
      {guide.missions.map(mission => {
        // Decides the whole look of a row: a tick and struck-out text, or an empty circle and the
        // button.
        const isDone = guide.isDone(mission.id)
        return (
          <li
            key={mission.id}
            className={mergeClasses(
              'flex min-h-9 items-center gap-2.5 rounded-md px-2 text-compact',
              mission === next && 'bg-violet-soft',
            )}
          >
            <span
              className={mergeClasses(
                'grid size-4.5 shrink-0 place-items-center rounded-full border transition-colors',
                isDone ? 'scale-100 border-good bg-good text-background' : 'border-line-strong',
              )}
            >
              {isDone && <Check aria-label="Done" className="size-3" />}
            </span>
            <span className={mergeClasses('min-w-0 grow', isDone && 'text-muted line-through')}>
              {mission.label}
            </span>
            {!isDone && (
              <Button
                variant="ghost"
                size="sm"
                aria-label={`Show me: ${mission.label}`}
                onClick={() => onShow(mission)}
              >
                Show me
              </Button>
            )}
          </li>
        )
      })}
    </ul>
  )
}
