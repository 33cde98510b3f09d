/*
 * Holds the state of the journey builder and the actions its components call. `useJourneyCopy`
 * owns the draft and the traffic with the service, while the view kept here says what is on the
 * screen: track, open step, panel, stage being renamed. Edits go through `change`, which stays
 * local until a save; adding or removing a role goes to the service at once, after unsaved edits
 * are saved. When a fresh journey replaces the draft, the view is built anew.
 */
import { arrayMove } from '@dnd-kit/sortable'
import { useState } from 'react'
import { toast } from 'sonner'
import {
  EVERYONE_TRACK,
  type Journey,
  type JourneyRole,
  type JourneyStage,
  type JourneyStep,
} from '../../../model/journeys/journey'
import type { JourneysAnswer } from '../../../model/journeys/methods'
import { newStep } from '../../../model/journeys/new-step'
import type { StepKind } from '../../../model/journeys/vocabulary'
import { plural } from '../../../model/words'
import { useAuth } from '../../core/auth'
import { deviceStorage } from '../../core/device-storage'
import { rpc } from '../../core/rpc'
import { ask } from '../../ui/ask'
import { focusAfterRemove } from '../../ui/focus-restore'
import { useGuide } from '../../ui/workplace/guide/use-guide'
import {
  dissolveStage,
  insertStage,
  newStage,
  putBackStage,
  renameStage,
  stageBeside,
  swapStage,
} from './change-stages'
import {
  copyOfStep,
  insertAfter,
  insertStep,
  moveStep,
  putBackStep,
  removeStep,
  replaceStep,
} from './change-steps'
import { ofTrack } from './draft'
import { COACH_ITEMS, showsTarget } from './missions'
import { useJourneyCopy } from './use-journey-copy'

/**
 * Taken from the hook's own return value, so a member added there reaches the components without a
 * second declaration.
 */
export type JourneyBuilder = ReturnType<typeof useJourneyBuilder>

/**
 * The view holds a single one of these, so two panels can't be open together; an empty string
 * means none.
 */
type Panel = 'add' | 'library' | 'role' | 'target' | 'name' | 'runs'

/** What of the journey is on the screen. */
interface View {
  /** whose steps: `all`, or the id of a role */
  track: string
  /** beside those of a role, the steps for everybody */
  showsShared: boolean
  isPreview: boolean
  /**
   * Key of the step in the editor, or empty. The step itself is looked up in the draft at each
   * render, so the editor never holds a stale copy.
   */
  openStep: string
  /** the stage that gets what is added */
  target: string
  /**
   * Id of the stage whose name is being edited, or empty. A new stage starts out in this state.
   */
  renamed: string
  /** a stage that is to go, and the one that takes its steps */
  leaving?: { stage: JourneyStage; to: string; count: number } | undefined
  panel: Panel | ''
  /** the stage whose guide plays */
  guided: string
  /** what is looked for in the role library, and what is open of it: a role, or `essentials` */
  found: { text: string; family: string; open: string }
}

interface BuilderOptions {
  journey: Journey
  answer: JourneysAnswer
  /** the key of a step to open */
  step: string
  /**
   * Gets the service's whole answer after a save or a role action, so the owner of the data can
   * replace its own.
   */
  onAnswer(answer: JourneysAnswer): void
}

/** A journey that is being changed: what is on the screen of it, and everything that can be done. */
export function useJourneyBuilder({ journey, answer, step, onAnswer }: BuilderOptions) {
  const { canDesign } = journey
  // Leads must be in the company's plan and also be reported by the answer; either one missing
  // hides the targets.
  const hasLeads = Boolean(useAuth()?.boot.company.plan.modules.includes('leads')) && answer.leads
  // The initializer runs on the first render alone, so a later change of `step` doesn't move the
  // view by itself.
  const [view, setView] = useState(() => firstView(journey, step))
  // Merges into the latest state, so calls made one after another in a handler add up instead of
  // overwriting each other.
  const show = (part: Partial<View>) => setView(now => ({ ...now, ...part }))
  // The view is reset before `runJourneyAction` resolves. That is why the role actions below pick
  // their track after awaiting it; done earlier, the choice would be lost.
  const copy = useJourneyCopy({ journey, onAnswer, onFresh: fresh => setView(firstView(fresh, step)) })
  const { draft, change } = copy
  const { stages, tasks, roles } = draft
  const role = roles.find(({ id }) => id === view.track)
  // Without a role whose target can be shown, the guide leaves out its `metric` item, which nobody
  // could tick.
  const hasTargets = roles.some(({ metric }) => showsTarget(metric, hasLeads))
  const shownTarget = showsTarget(role?.metric, hasLeads) ? role.metric : undefined
  const guide = useGuide(
    COACH_ITEMS.filter(({ id }) => id !== 'metric' || hasTargets),
    GUIDE_KEYS,
  )
  /** gets what is added */
  const target = stages.find(({ id }) => id === view.target) ?? stages[0]
  // On a role's track with `showsShared` off, a step for everyone is hidden; with it on, both
  // kinds show. Other roles' steps stay hidden either way.
  const isShown = ({ track }: JourneyStep) =>
    track === view.track || (view.showsShared && track === EVERYONE_TRACK)
  const stageName = (id: string) => stages.find(stage => stage.id === id)?.t ?? ''
  // Remembers the track on this device for `firstView`, and closes the open step, which may not
  // belong to the new track.
  const showTrack = (track: string) => {
    deviceStorage.set(trackKey(journey.id), track)
    show({ track, openStep: '' })
  }

  const actOnSteps = {
    // Without a given stage the step goes to the target stage; a journey with no stages has none,
    // and nothing is added.
    addStep(kind: StepKind, stage = target?.id, before?: string) {
      if (!canDesign || !stage) return
      const place = { stage, track: view.track, stages, taken: tasks.map(({ key }) => key) }
      // Made outside the updater, which React may run twice in strict mode. The key is thus the
      // same one that `openStep` is set to below.
      const made = newStep(kind, place)
      change(now => ({ tasks: insertStep(now, made, { before, isShown }) }))
      show({ openStep: made.key, target: stage, panel: '' })
    },
    copyStep(original: JourneyStep) {
      const made = copyOfStep(tasks, original)
      change(now => ({ tasks: insertAfter(now.tasks, original.key, made) }))
      show({ openStep: made.key })
      toast.success('Step copied')
    },
    moveStepTo({ key }: JourneyStep, stage: string) {
      change(now => ({ tasks: moveStep(now, key, stage) }))
      guide.tick('drag')
      toast.success(`Moved to ${stageName(stage)}`)
    },
    changeStep: (next: JourneyStep) => change(now => ({ tasks: replaceStep(now.tasks, next) })),
    deleteStep({ key, t }: JourneyStep) {
      const { tasks: left, removed } = removeStep(tasks, key)
      if (!removed) return
      focusAfterRemove(key)
      change(() => ({ tasks: left }))
      show({ openStep: '' })
      // Undo works on the draft as it is when clicked, so edits made after the deletion are kept.
      toast(`Deleted ${t ? `"${t}"` : 'step'}`, {
        action: { label: 'Undo', onClick: () => change(now => ({ tasks: putBackStep(now, removed) })) },
      })
    },
  }

  const actOnStages = {
    addStage(after?: string) {
      // With a maximum of 8, the eighth stage can still be added and the ninth is refused.
      if (stages.length >= answer.maxStages)
        return toast.error(`A journey can have ${answer.maxStages} stages at most.`)
      const made = newStage()
      change(now => ({ stages: insertStage(now.stages, made, after) }))
      // The new stage opens for naming and becomes the place where the next added step lands.
      show({ renamed: made.id, target: made.id })
      guide.tick('stage')
    },
    moveStage: (id: string, by: -1 | 1) => change(now => ({ stages: swapStage(now.stages, id, by) })),
    dropStageOn: (id: string, over: string) =>
      change(({ stages }) => {
        // Places are looked up in the current draft, not passed in. With stages a, b, c, dropping
        // a on c moves index 0 to 2 and gives b, c, a.
        const placeOf = (one: string) => stages.findIndex(stage => stage.id === one)
        return { stages: arrayMove(stages, placeOf(id), placeOf(over)) }
      }),
    renameStage(id: string, name: string, hint: string) {
      change(now => ({ stages: renameStage(now.stages, id, name, hint) }))
      show({ renamed: '' })
    },
    deleteStage(stage: JourneyStage) {
      // The neighbour serves two ends: having none means this is the last stage, which must stay,
      // and otherwise it takes over the steps.
      const beside = stageBeside(stages, stage.id)
      if (!beside) return toast.error('A journey needs at least one stage.')
      // Counts steps of every track, including those not on the screen, because they would lose
      // their stage too.
      const count = tasks.filter(one => one.stage === stage.id).length
      // A stage with steps isn't deleted yet. This just records the question, and
      // `confirmStageDelete` does the work.
      if (count) return show({ leaving: { stage, to: beside.id, count } })
      // The stages that followed are kept so that undo can find the old place, even if others have
      // changed meanwhile.
      const after = stages.slice(stages.indexOf(stage) + 1)
      change(now => ({ stages: now.stages.filter(({ id }) => id !== stage.id) }))
      const undo = () => change(now => ({ stages: putBackStage(now.stages, stage, after) }))
      toast(`Deleted stage "${stage.t}"`, { action: { label: 'Undo', onClick: undo } })
    },
    confirmStageDelete() {
      if (!view.leaving) return
      const { stage, to, count } = view.leaving
      // Moves the steps and drops the stage in one change, so no draft in between has steps
      // without a stage.
      change(now => dissolveStage(now, stage.id, to))
      show({ leaving: undefined })
      toast.success(`Deleted "${stage.t}". Its ${plural(count, 'step')} moved to "${stageName(to)}".`)
    },
  }

  const actOnRoles = {
    pickTrack(track: string) {
      showTrack(track)
      guide.tick('pick')
    },
    updateRole(next: JourneyRole) {
      change(now => ({ roles: now.roles.map(one => (one.id === next.id ? next : one)) }))
      if (next.metric) guide.tick('metric')
    },
    async addLibraryRole(wanted: string) {
      // Gives nothing when the action didn't go through, and then neither the track nor a message
      // changes.
      const done = await copy.runJourneyAction(id => rpc('onb.role.add', id, wanted))
      if (!done) return
      const { added, steps = 0, draftCourses = 0 } = done
      // A library entry that names no added role brought steps for everyone, so the shared track
      // is shown. With 4 steps and 2 draft courses for a role, the message reads "Added 4 steps
      // and 2 draft courses. Yours to edit now."
      const isForAll = !added || added === EVERYONE_TRACK
      showTrack(isForAll ? EVERYONE_TRACK : added)
      guide.tick('pick')
      const courses = draftCourses ? ` and ${plural(draftCourses, 'draft course')}` : ''
      toast.success(
        `Added ${plural(steps, 'step')}${isForAll ? ' for everyone' : ''}${courses}. Yours to edit now.`,
      )
    },
    async removeJourneyRole({ id, t }: JourneyRole) {
      const count = ofTrack(tasks, id).length
      const steps = count === 1 ? 'Its 1 step comes' : `Its ${count} steps come`
      const isSure = await ask({
        title: `Remove ${t} from this journey?`,
        body: `${steps} out too. People already joining keep theirs.`,
        confirm: `Remove ${t}`,
        tone: 'danger',
      })
      // A declined question stops here, before the service is called. The inner `journey` is the
      // id passed by `runJourneyAction`, not the object above.
      if (!isSure || !(await copy.runJourneyAction(journey => rpc('onb.role.remove', journey, id)))) return
      // The removed role's track no longer exists, and the remembered one must not point to it.
      showTrack(EVERYONE_TRACK)
      toast.success(`${t} removed`)
    },
  }

  return {
    ...{ ...copy, ...actOnSteps, ...actOnStages, ...actOnRoles },
    ...{ journey, answer, canDesign, hasLeads, view, show, guide, target, isShown },
    /** whose steps are on the screen; nothing for everybody's */
    role,
    /** of that role, where the company can use it */
    shownTarget,
    openStep: tasks.find(({ key }) => key === view.openStep),
    // Stands after the spread of `copy`, so it replaces the plain `save` from there and adds the
    // tick of the guide.
    async save() {
      if (await copy.save()) guide.tick('save')
    },
    setPreview(isPreview: boolean) {
      show({ isPreview })
      if (isPreview) guide.tick('preview')
    },
    /** On the board, whichever track it belongs to. */
    showStep(key: string) {
      const found = tasks.find(one => one.key === key)
      if (!found) return
      // Must come before the `show` below: `showTrack` empties `openStep`, and in the other order
      // the step would close again.
      if (!isShown(found)) showTrack(found.track)
      show({ isPreview: false, openStep: key })
    },
  }
}

/**
 * Kept outside the hook, so `useGuide` receives the same object on each render.
 */
const GUIDE_KEYS = { done: 'vkx.jb.coach', state: 'vkx.jb.coach-state' }
const trackKey = (journey: string) => `vkx.jb.track:${journey}`

/** On the track of the step that was asked for, else on the one that was looked at last. */
function firstView({ id, data: { stages, tasks, roles } }: Journey, step: string): View {
  const asked = tasks.find(({ key }) => key === step)
  // May name a role that has since left the journey, so it counts only if it is still among the
  // roles; otherwise the shared track is used.
  const seen = deviceStorage.get(trackKey(id))
  return {
    track: asked?.track ?? (roles.some(role => role.id === seen) ? seen : EVERYONE_TRACK),
    ...{ showsShared: false, isPreview: false, openStep: asked?.key ?? '' },
    ...{ target: stages[0]?.id ?? '', renamed: '', panel: '', guided: '' },
    found: { text: '', family: '', open: '' },
  }
}
