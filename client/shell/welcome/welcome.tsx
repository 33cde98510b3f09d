import './welcome.css'
import { CircleCheck, CornerDownLeft } from 'lucide-react'
import { ShaderBackdrop } from '../../ui/backdrop/shader-backdrop'
import { BrandLockup } from '../../ui/brand-lockup'
import { Button } from '../../ui/button'
import { KeepFocus } from '../../ui/keep-focus'
import { mergeClasses } from '../../ui/merge-classes'
import { PagePreview } from '../../ui/page-preview'
import { useWindowKeys } from '../../ui/use-window-keys'
import { Slides } from './slide-show'
import { useWelcome, type WelcomeFlow } from './use-welcome'

/** Greets each person once, over the whole screen. */
export function Welcome() {
  const flow = useWelcome()
  const { stage, leaving, leave } = flow
  return (
    <KeepFocus>
      <div
        role="dialog"
        aria-modal="true"
        aria-label="Welcome to VexoKX"
        className={mergeClasses(
          'fixed inset-0 z-70 isolate flex flex-col overflow-y-auto bg-background',
          leaving && 'vkx-leaving',
        )}
      >
        <ShaderBackdrop
          seed={2}
          className={mergeClasses(
            '-z-10 transition-opacity duration-700',
            stage === 'hello' ? 'opacity-90' : 'opacity-30',
          )}
        />
        <div className="absolute inset-0 -z-10 bg-gradient-to-b from-transparent to-background" />
        <div className="flex h-16 shrink-0 items-center justify-between px-5 sm:px-10">
          <BrandLockup />
          <Button variant="ghost" size="sm" onClick={() => leave()}>
            Skip
          </Button>
        </div>
        <div className="m-auto w-full max-w-[920px] px-5 py-8 sm:px-10">
          {stage === 'hello' && <Hello flow={flow} />}
          {stage === 'focus' && <ChooseFocus flow={flow} />}
          {stage === 'slides' && <Slides slides={flow.slides} leave={leave} />}
        </div>
      </div>
    </KeepFocus>
  )
}

function Hello({ flow: { company, firstName, next, stages } }: { flow: WelcomeFlow }) {
  useWindowKeys(({ key, target }) => {
    if (key === 'Enter' && !(target instanceof HTMLButtonElement)) next()
  })
  return (
    <div className="max-w-[600px]">
      <p className="flex items-center gap-2 font-medium text-good text-sm">
        <CircleCheck className="size-4" aria-hidden="true" />
        {company} is ready
      </p>
      <h1 className="mt-3 font-semibold text-[44px] leading-[1.05] tracking-[-0.03em] max-sm:text-4xl">
        Welcome, {firstName}.
      </h1>
      <p className="mt-4 text-lg text-muted">
        {stages.includes('focus')
          ? "One quick choice and you're in: what to sort out first. You can change it later."
          : "A short look at what VexoKX does for you, and you're in."}
      </p>
      <div className="mt-8 flex items-center gap-4">
        <Button size="lg" autoFocus onClick={next}>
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

function ChooseFocus({ flow: { choices, focus, setFocus, next } }: { flow: WelcomeFlow }) {
  return (
    <div className="grid items-center gap-12 lg:grid-cols-2">
      <div>
        <h1 className="font-semibold text-2xl tracking-[-0.02em]">What would you like to sort out first?</h1>
        <p className="mt-2 text-muted text-reading">
          We'll open it first. Everything else stays one click away.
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
        <Button size="lg" className="mt-6" disabled={!focus} onClick={next}>
          Continue
        </Button>
      </div>
      <PagePreview key={focus} id={focus || 'people'} className="w-full max-lg:hidden" />
    </div>
  )
}
