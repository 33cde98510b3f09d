/*
 * Covers the app with a screen that asks for a newer build and stays until the service's gate lets
 * this one go on. The screen offers the download and a button to ask again; the gate is also asked
 * whenever the phone reports the app active. A cleared answer takes the cover away, forgets the
 * kept release and reloads the page.
 */
import { Check, Download, RefreshCw, Sparkles } from 'lucide-react'
import { useEffect, useEffectEvent, useId, useState } from 'react'
import { readAndroidRelease } from '../../core/android-release'
import { appHeaders } from '../../core/app-headers'
import { type ForcedUpdate, resetForcedUpdate } from '../../core/forced-update'
import { keepTypedFields } from '../../core/kept-fields'
import { phoneShell } from '../../core/phone/phone-shell'
import { SERVICE_ORIGIN } from '../../core/service-origin'
import { packageSizeText } from '../../core/sizes'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { Spinner } from '../../ui/spinner'
import { forgetRelease } from './android-release'
import { openDownload } from './check-for-update'
import { coverPage } from './cover-page'

/**
 * Set while the screen is up, which also keeps a second call from drawing another one.
 */
let uncover: (() => void) | undefined

/** Covers the app for good: only a build that the service still takes gets past. */
export function showForcedUpdate(update: ForcedUpdate) {
  // Comes before the early return, so a repeated call keeps the fields again even though the
  // screen stays as it is.
  keepTypedFields()
  if (uncover) return
  // The button and a quiet check can both be waiting and both be cleared; the second call then
  // finds no cover to remove.
  const onCleared = () => {
    uncover?.()
    uncover = undefined
    resetForcedUpdate()
    // what was kept of it would stop this build once more
    forgetRelease()
    location.reload()
  }
  uncover = coverPage('vkx-forced-update', <ForcedUpdateScreen update={update} onCleared={onCleared} />)
}

const STEPS = ['Download the new version', 'Open the file, then tap Install', 'VexoKX opens again, updated']

function ForcedUpdateScreen({ update, onCleared }: { update: ForcedUpdate; onCleared(): void }) {
  const id = useId()
  const { data: release } = useLoaded(readAndroidRelease, [], { live: false })
  const { check, isChecking, said, clearSaid } = useGate(onCleared)
  // Counts the finished steps: at 0 the download is current, at 1 it is done and the install is
  // current.
  const [step, setStep] = useState(0)

  // While the release is loading or couldn't be read, the version and address that came with the
  // update stand in for it; size and notes are left out.
  const version = release?.versionName ?? update.versionName
  const size = packageSizeText(release?.size)
  const download = () => {
    clearSaid()
    setStep(1)
    // An empty address is passed over as well as a missing one. A failure stays silent, since the
    // button remains there to press again.
    openDownload({ url: release?.url || update.url }).catch(() => {})
  }

  return (
    <div
      role="alertdialog"
      aria-modal="true"
      aria-labelledby={`${id}title`}
      aria-describedby={`${id}body`}
      data-no-keep=""
      className="quiet-scroll flex h-full overflow-y-auto px-6 pt-[calc(24px+var(--sa-top))] pb-[calc(24px+var(--sa-bottom))]"
    >
      <div className="m-auto w-full max-w-[440px]">
        <span className="grid size-12 place-items-center rounded-lg bg-violet-soft text-violet-ink">
          <Sparkles className="size-6" aria-hidden="true" />
        </span>
        <h1 id={`${id}title`} className="mt-5 font-semibold text-2xl">
          Update VexoKX
        </h1>
        <p id={`${id}body`} className="mt-2 text-muted text-reading">
          This version of VexoKX has been replaced. Update to keep using it: your sign-in, settings and
          anything you were typing stay.
        </p>
        {version && (
          <p className="num mt-3 font-medium text-sm">
            Version {version}
            {size && ` · ${size}`}
          </p>
        )}
        {release?.notes && <p className="mt-1 whitespace-pre-line text-muted text-sm">{release.notes}</p>}

        <ol aria-label="Progress" className="mt-6 space-y-3">
          {STEPS.map((text, index) => (
            <Step key={text} number={index + 1} isDone={index < step} isCurrent={index === step}>
              {text}
            </Step>
          ))}
        </ol>
        {step > 0 && (
          <p className="mt-4 text-muted text-sm">
            The download runs in your browser. When it finishes, tap it, then Install. If Android asks, allow
            your browser to install apps.
          </p>
        )}
        <p role="status" className="mt-4 min-h-5 text-sm text-warn">
          {said}
        </p>

        <Button autoFocus size="lg" className="mt-2 h-12 w-full text-reading" onClick={download}>
          <Download />
          {step ? 'Download again' : 'Download the update'}
        </Button>
        <Button variant="ghost" className="mt-2 h-11 w-full" disabled={isChecking} onClick={check}>
          {isChecking ? <Spinner /> : <RefreshCw />}
          Try again
        </Button>
      </div>
    </div>
  )
}

interface StepProps {
  number: number
  isDone: boolean
  isCurrent: boolean
  children: string
}

/**
 * Only the current step has full colour; a finished one is faint like those to come, but shows a
 * check instead of its number.
 */
function Step({ number, isDone, isCurrent, children }: StepProps) {
  return (
    <li
      aria-current={isCurrent ? 'step' : undefined}
      className={mergeClasses('flex items-center gap-3 text-sm', !isCurrent && 'text-faint')}
    >
      <span
        className={mergeClasses(
          'num grid size-6 shrink-0 place-items-center rounded-full border border-line-strong font-medium text-xs',
          isCurrent && 'border-violet text-violet-ink',
          isDone && 'border-violet bg-violet text-on-violet',
        )}
      >
        {isDone ? <Check className="size-3.5" aria-label="Done" /> : number}
      </span>
      {children}
    </li>
  )
}

/** Asks whether this build may go on: when the person says so, and quietly whenever they come back. */
function useGate(onCleared: () => void) {
  const [isChecking, setChecking] = useState(false)
  const [said, setSaid] = useState('')

  // The old message goes first, so that the same answer given twice is still a change in the
  // status line. askGate turns failures into an answer and doesn't reject, so the button is always
  // enabled again.
  const check = async () => {
    setSaid('')
    setChecking(true)
    const answer = await askGate()
    setChecking(false)
    if (answer === 'cleared') onCleared()
    else setSaid(ANSWERS[answer])
  }
  // Nobody asked for this check, so any answer but cleared goes unmentioned.
  const checkQuietly = useEffectEvent(async () => {
    if ((await askGate()) === 'cleared') onCleared()
  })
  // Subscribes once; what onActive returns serves as the cleanup, and without a phone there is
  // none.
  useEffect(() => phoneShell()?.onActive(isActive => isActive && void checkQuietly()), [])

  return { check, isChecking, said, clearSaid: () => setSaid('') }
}

/**
 * Has no entry for cleared, because the screen is gone by then.
 */
const ANSWERS = {
  needed: 'This version still needs updating.',
  unknown: "Can't reach VexoKX to check. Check your connection and try again.",
}

/**
 * Answers cleared, needed or unknown. Failing headers, a lost connection, eight seconds without an
 * answer and a body that isn't JSON all end as unknown, which keeps the screen up.
 */
async function askGate() {
  try {
    const response = await fetch(`${SERVICE_ORIGIN}/app/gate`, {
      cache: 'no-store',
      headers: await appHeaders(),
      signal: AbortSignal.timeout(8_000),
    })
    if (!response.ok) return 'unknown'
    // Only an explicit false lets the build through: a body of {} counts as needed.
    return (await response.json()).update === false ? 'cleared' : 'needed'
  } catch {
    return 'unknown'
  }
}
