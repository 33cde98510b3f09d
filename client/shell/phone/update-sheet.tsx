/*
 * Adds a React root of its own at the end of the body and shows a panel there whenever a check
 * hands over a release to offer. startUpdates gets that far once per page load, and not unless the
 * app is side-loaded. From then on UpdateSheet keeps the offer in its state, and useRegularCheck
 * fills or clears it. A required offer has no Later button, and BottomPanel holds back the page
 * around it for as long as it stands.
 */
import { Download, Sparkles } from 'lucide-react'
import { type ReactNode, useEffect, useEffectEvent, useId, useRef, useState } from 'react'
import { createRoot } from 'react-dom/client'
import { phoneShell } from '../../core/phone/phone-shell'
import { packageSizeText } from '../../core/sizes'
import { BottomCard } from '../../ui/bottom-card'
import { Button } from '../../ui/button'
import { putOff, type UpdateToOffer } from './android-release'
import { checkForUpdate, isSideLoaded, openDownload } from './check-for-update'
import { holdBack } from './cover-page'

const EVERY = 2 * 3_600_000

let isStarted = false

/** Looks for newer releases of an app that no store keeps up to date. */
export async function startUpdates() {
  // The flag is read again after the wait because two calls can both pass the first look while
  // isSideLoaded is pending. Nothing waits between the second look and the assignment, so one
  // sheet at most is mounted.
  if (isStarted || !(await isSideLoaded()) || isStarted) return
  isStarted = true
  const place = document.createElement('div')
  place.id = 'vkx-update'
  document.body.append(place)
  createRoot(place).render(<UpdateSheet />)
}

/** Offers the newest release from the bottom of the screen. */
export function UpdateSheet() {
  const title = useId()
  const [update, setUpdate] = useState<UpdateToOffer>()
  const [isPressed, setPressed] = useState(false)
  // This stands above the early return because React needs the same hooks in each render, and
  // because the checks have to run while there is no offer yet.
  useRegularCheck(setUpdate)
  if (!update) return null

  const { release, required } = update
  const size = packageSizeText(release.size)
  const download = () => {
    // The hint appears at once, whether or not the download opens. A failure is swallowed, and the
    // button stays for another try.
    setPressed(true)
    openDownload(release).catch(() => {})
  }
  const later = () => {
    // Put off before the sheet closes, or the next check would bring the same release straight
    // back. Clearing isPressed lets a later offer begin without the browser hint.
    putOff(release)
    setPressed(false)
    setUpdate(undefined)
  }
  return (
    <BottomPanel required={required} titleId={title}>
      <span className="mb-3 grid size-10 place-items-center rounded-lg bg-violet-soft text-violet-ink">
        <Sparkles className="size-5" aria-hidden="true" />
      </span>
      <h2 id={title} className="font-semibold text-lg">
        A new version of VexoKX is ready
      </h2>
      <p className="num mt-1 text-muted text-sm">
        Version {release.versionName}
        {size && ` · ${size}`}
      </p>
      {release.notes && <p className="mt-2 whitespace-pre-line text-sm">{release.notes}</p>}
      {required && <p className="mt-2 font-medium text-sm">This update is needed to keep using VexoKX.</p>}
      {isPressed && (
        <p role="status" className="mt-2 text-muted text-sm">
          The download opens in your browser. When it finishes, tap it, then Install. Your sign-in and
          settings stay.
        </p>
      )}
      <div className="mt-4 flex gap-2">
        <Button onClick={download}>
          <Download />
          {isPressed ? 'Download again' : 'Update'}
        </Button>
        {!required && (
          <Button variant="ghost" onClick={later}>
            Later
          </Button>
        )}
      </div>
    </BottomPanel>
  )
}

/** At once, whenever the app comes back, and every two hours while somebody looks at it. */
function useRegularCheck(show: (update?: UpdateToOffer) => void) {
  // The effect below runs once per mount, and through this event it still calls the show of the
  // latest render.
  const check = useEffectEvent(() => void checkForUpdate(show))
  useEffect(() => {
    check()
    // Without a phone shell there is nothing to listen to, so stopListening can be undefined. The
    // listener hears of leaving too, which isActive filters out.
    const stopListening = phoneShell()?.onActive(isActive => isActive && check())
    // A tick that falls while the page is hidden is dropped, not made up for later.
    const timer = setInterval(() => !document.hidden && check(), EVERY)
    return () => {
      stopListening?.()
      clearInterval(timer)
    }
  }, [])
}

interface BottomPanelProps {
  /** nothing else can be reached */
  required: boolean
  titleId: string
  children: ReactNode
}

function BottomPanel({ required, titleId, children }: BottomPanelProps) {
  const panel = useRef<HTMLElement>(null)
  useEffect(() => {
    const place = panel.current?.parentElement
    if (!required || !place) return
    // holdBack returns its own undo, which React runs when the panel goes or required changes. An
    // optional offer has left above, so it neither holds the page nor takes the focus.
    const letGo = holdBack(place)
    panel.current?.focus()
    return letGo
  }, [required])
  return (
    <>
      {required && <div className="fixed inset-0 z-90 bg-black/45 backdrop-blur-[3px]" />}
      <BottomCard
        ref={panel}
        tabIndex={-1}
        aria-modal={required}
        aria-labelledby={titleId}
        className={required ? 'pointer-events-auto bottom-[calc(12px+var(--sa-bottom))] z-90' : undefined}
      >
        {children}
      </BottomCard>
    </>
  )
}
