/*
 * Draws the welcome as one full-screen dialog whose body follows the stage held by `useWelcome`.
 * The flow is made once in the outermost component and handed down, so the bar on top and each
 * stage read and change the same state. A stage moves on with `next`, while Skip and the slides
 * end the whole welcome through `leave`. The greeting and the choice of a first page are drawn
 * here, the other stages by their own modules.
 */
import './welcome.css'
import { CircleCheck, CornerDownLeft } from 'lucide-react'
import { ShaderBackdrop } from '../../ui/backdrop/shader-backdrop'
import { BrandLockup } from '../../ui/brand/brand-lockup'
import { Button } from '../../ui/button'
import { KeepFocus } from '../../ui/keep-focus'
import { mergeClasses } from '../../ui/merge-classes'
import { PagePreview } from '../../ui/page-preview'
import { useWindowKeys } from '../../ui/use-window-keys'
import { ChooseIndustry } from './choose-industry'
import { InviteTeam } from './invite-team'
import { Slides } from './slide-show'
import { ChoicesBar, StepCount } from './step-count'
import { useWelcome, type WelcomeFlow } from './use-welcome'

/** Greets each person once, over the whole screen. */
export function Welcome() {
  // The one call of the hook: a second call further down would hold a stage and a focus of its
  // own, out of step with these.
  const flow = useWelcome()
  const { stage, leaving, leave } = flow
  return (
    <KeepFocus>
      <div
        role="dialog"
        aria-modal="true"
        aria-label="Welcome to VexoKX"
        className={mergeClasses(
          'vkx-welcome fixed inset-0 z-70 isolate flex flex-col overflow-y-auto bg-background',
          leaving && 'vkx-leaving',
        )}
      >
        <ShaderBackdrop
          seed={2}
          className={mergeClasses(
            'pa-art -z-10 transition-opacity duration-700',
            stage === 'hello' ? 'opacity-90' : 'opacity-30',
          )}
        />
        <div className="absolute inset-0 -z-10 bg-gradient-to-b from-transparent to-background" />
        <div className="pa-bar flex h-16 shrink-0 items-center justify-between px-5 sm:px-10">
          <BrandLockup />
          <ChoicesBar flow={flow} />
          <Button variant="ghost" size="sm" onClick={() => leave('skip')}>
            Skip
          </Button>
        </div>
        <div className="m-auto w-full max-w-[920px] px-5 py-8 sm:px-10">
          {stage === 'hello' && <Hello flow={flow} />}
          {stage === 'industry' && <ChooseIndustry flow={flow} />}
          {stage === 'focus' && <ChooseFocus flow={flow} />}
          {stage === 'invite' && <InviteTeam flow={flow} />}
          {stage === 'slides' && <Slides slides={flow.slides} leave={leave} />}
        </div>
      </div>
    </KeepFocus>
  )
}

/**
 * Turns up only for those who set things up, because for everybody else the list of stages is just
 * the slides. Its text is built from `choicesToMake`, so it announces exactly the steps that
 * follow.
 */
function Hello({ flow: { company, firstName, next, choicesToMake } }: { flow: WelcomeFlow }) {
  // Listens on the window, so Enter works even when the focus has left the main button.
  useWindowKeys(({ key, target }) => {
    // A focused button already answers Enter with a click. Without this test the main button would
    // run `next` twice, and Enter on Skip would move a stage on as well as leave.
    if (key === 'Enter' && !(target instanceof HTMLButtonElement)) next()
  })
  return (
    <div className="max-w-[600px]">
      <p className="flex items-center gap-2 font-medium text-good text-sm">
        <CircleCheck className="size-4" aria-hidden="true" />
        {company} is ready
      </p>
      <h1 className="pa-title mt-3 font-semibold text-[44px] leading-[1.05] tracking-[-0.03em] max-sm:text-4xl">
        Welcome, {firstName}.
      </h1>
      <p className="mt-4 text-lg text-muted">
        {quickChoices(choicesToMake)} About a minute, and you can change any of it later.
      </p>
      <div className="mt-8 flex items-center gap-4">
        <Button size="lg" className="pa-cta" autoFocus onClick={next}>
          Let's set it up
        </Button>
        <span className="flex items-center gap-2 text-faint text-xs max-sm:hidden">
          or press
          <kbd className="grid size-6 place-items-center rounded-sm border border-line-strong bg-card">
            <CornerDownLeft className="size-3.5" aria-label="Enter" />
          </kbd>
        </span>
      </div>
    </div>
  )
}

/**
 * Each phrase has to read well after "and you're in:". The keys double as the type `quickChoices`
 * accepts, so a new kind of choice in the flow doesn't compile until it has a phrase here.
 */
const ASKS = {
  industry: 'what your company does',
  focus: 'what to sort out first',
  invite: 'who to bring along',
}
/**
 * Looked up by the number of choices. The first entry only fills place 0, as the flow's list
 * always has 'invite' in it; a fourth choice would need a fifth entry, or the sentence would begin
 * with "undefined".
 */
const HOW_MANY = ['', 'One quick choice', 'Two quick choices', 'Three quick choices']

/**
 * Industry and invite give "Two quick choices and you're in: what your company does, and who to
 * bring along." With invite alone nothing is left after the pop, so the "and" goes: "One quick
 * choice and you're in: who to bring along."
 */
function quickChoices(choices: (keyof typeof ASKS)[]) {
  const asked = choices.map(choice => ASKS[choice])
  // This shortens `asked`, which is why the count below is taken from `choices`.
  const last = asked.pop()
  return `${HOW_MANY[choices.length]} and you're in: ${[...asked, asked.length ? `and ${last}` : last].join(', ')}.`
}

/**
 * The pick lives in the flow and not in here, so it is still there after a step on and back, and
 * `leave` can use it to decide which page to open.
 */
function ChooseFocus({ flow }: { flow: WelcomeFlow }) {
  // `staysHere` means that `leave` won't open the chosen page, as in a replay or after following a
  // link to another page, so the promise to open it first is left out.
  const { choices, focus, setFocus, next, staysHere } = flow
  // Continue waits for a pick, since `focus` may be empty. Until then the preview shows 'people';
  // its key then changes with each pick, so that it is mounted anew for the new page.
  return (
    <div className="grid items-center gap-12 lg:grid-cols-2">
      <div>
        <StepCount flow={flow} />
        <h1 className="pa-title font-semibold text-2xl tracking-[-0.02em]">
          What would you like to sort out first?
        </h1>
        <p className="mt-2 text-muted text-reading">
          {!staysHere && "We'll open it first. "}Everything else stays one click away.
        </p>
        <fieldset className="mt-6 space-y-2">
          <legend className="sr-only">Pick one</legend>
          {choices.map(({ id, title, line, icon: Icon }) => (
            <button
              key={id}
              type="button"
              aria-pressed={id === focus}
              onClick={() => setFocus(id)}
              className={mergeClasses(
                'flex w-full items-center gap-3 rounded-lg border border-line-strong bg-card p-3.5 text-left transition-colors hover:bg-hover',
                id === focus && 'border-violet bg-violet-soft hover:bg-violet-soft',
              )}
            >
              <Icon
                className={mergeClasses('size-5 text-muted', id === focus && 'text-violet-ink')}
                aria-hidden="true"
              />
              <span>
                <span className="block font-medium">{title}</span>
                <span className="block text-compact text-muted">{line}</span>
              </span>
            </button>
          ))}
        </fieldset>
        <Button size="lg" className="pa-cta mt-6" disabled={!focus} onClick={next}>
          Continue
        </Button>
      </div>
      <PagePreview key={focus} id={focus || 'people'} className="w-full max-lg:hidden" />
    </div>
  )
}
