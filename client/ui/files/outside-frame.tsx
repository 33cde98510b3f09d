import type { ReactEventHandler } from 'react'
import { follow } from '../../core/open-file'
import { phoneShell } from '../../core/phone/phone-shell'
import { useFramePrint } from './use-frame-print'

/** Never with scripts: it is of the app's own origin, for the app to measure it, hear its keys and print it. */
const SANDBOX = 'allow-same-origin allow-modals allow-popups allow-popups-to-escape-sandbox'

const POLICY = "default-src 'none'; style-src 'unsafe-inline'; img-src data:; font-src data:"

/** With an address of its own, against which links within a document are read. */
const BLANK_PAGE = URL.createObjectURL(
  new Blob([`<!doctype html><meta http-equiv="Content-Security-Policy" content="${POLICY}">`], {
    type: 'text/html',
  }),
)

interface OutsideFrameProps {
  title: string
  /** may bring styles of its own; made in a document without a window, where nothing loads */
  content: HTMLElement
  /** the content has its place */
  onShown(frame: HTMLIFrameElement): void
}

/** Shows what somebody outside wrote: it covers no more than its place, runs nothing and asks no server for anything. */
export function OutsideFrame({ title, content, onShown }: OutsideFrameProps) {
  const show: ReactEventHandler<HTMLIFrameElement> = ({ currentTarget: frame }) => {
    const page = frame.contentDocument
    if (!page) return
    page.body.replaceChildren(content)
    page.addEventListener('keydown', event => passOn(event, frame))
    page.addEventListener('click', followLink)
    onShown(frame)
  }
  return (
    <iframe
      ref={useFramePrint()}
      title={title}
      sandbox={SANDBOX}
      src={BLANK_PAGE}
      onLoad={show}
      // a frame of another scheme than its page isn't transparent
      className="w-full grow border-0 scheme-light"
    />
  )
}

/** Escape closes what the frame lies in; only Tab goes through its links first. */
function passOn(event: KeyboardEvent, frame: HTMLIFrameElement) {
  if (event.key !== 'Tab' && !frame.dispatchEvent(new KeyboardEvent(event.type, event)))
    event.preventDefault()
}

function followLink(event: MouseEvent) {
  const link = (event.target as Element).closest('a[href]')
  const to = link?.getAttribute('href') ?? ''
  if (to.startsWith('#')) {
    // followed by the browser, it would add a step to the history, where the app keeps its own
    event.preventDefault()
    link?.ownerDocument.getElementById(to.slice(1))?.scrollIntoView()
  } else if (link && phoneShell()) {
    // a phone takes only links of the app's own page to its browser
    event.preventDefault()
    follow(to, { target: '_blank' })
  }
}
