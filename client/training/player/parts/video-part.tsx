/*
 * Shows a video in one of three ways: a player that reports how far it has come, while a share is
 * asked for and the part isn't done; a plain embed; or a link, when youtubeId finds no id in the
 * address. TrackedVideo asks the embedded player for its position by window messages, checks who
 * sent each answer, and passes the share on to player.noteWatched. Its own bar keeps the highest
 * share.
 */
import { ArrowUpRight, Check, Play } from 'lucide-react'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { type CourseBlock, youtubeId } from '../../../../model/training/blocks'
import type { Player } from '../use-player'

/**
 * Both embeds load from this host, and isPlayerHost has to accept it, or no report would be taken
 * in.
 */
const PLAYER_HOST = 'https://www.youtube-nocookie.com'

export function VideoPart({ part, player }: { part: CourseBlock; player: Player }) {
  const { url = '', q, summary, watchPct } = part.data
  const id = youtubeId(url)
  return (
    <div className="grid gap-4">
      {id && watchPct && !player.isPartDone(part.id) ? (
        <TrackedVideo
          id={id}
          title={q || 'Video'}
          asked={watchPct}
          onShare={share => player.noteWatched(part.id, share)}
        />
      ) : id ? (
        <iframe
          title={q || 'Video'}
          src={`${PLAYER_HOST}/embed/${id}?rel=0`}
          loading="lazy"
          allow="encrypted-media; picture-in-picture; fullscreen"
          allowFullScreen
          className="aspect-video w-full rounded-lg"
        />
      ) : (
        <a
          href={url}
          target="_blank"
          rel="noreferrer"
          className="flex items-center gap-4 rounded-lg border border-line-strong p-5 hover:bg-hover"
        >
          <span className="grid size-11 place-items-center rounded-full bg-violet text-on-violet">
            <Play aria-hidden="true" className="size-5" />
          </span>
          <span className="grow">
            <span className="block font-medium">Watch the video</span>
            <span className="block text-muted text-sm">Opens in a new tab. Come back here when it ends.</span>
          </span>
          <ArrowUpRight aria-hidden="true" className="size-4 text-muted" />
        </a>
      )}
      <p className="text-compact text-muted">On mobile data? Choose 360p in the video settings.</p>
      {summary && <p className="whitespace-pre-line text-base leading-relaxed">{summary}</p>}
    </div>
  )
}

/**
 * Milliseconds between two greetings. They are repeated because the player in the frame may not be
 * ready for the first one.
 */
const ASKS_EVERY = 1500
/**
 * Seconds before the end that already count as the end.
 */
const AT_ITS_END = 2

interface TrackedVideoProps {
  id: string
  title: string
  /** how much of it must be seen */
  asked: number
  onShare(share: number): void
}

/** The embedded player tells where it is to whoever says that they listen. */
function TrackedVideo({ id, title, asked, onShare }: TrackedVideoProps) {
  const frame = useRef<HTMLIFrameElement>(null)
  const [seen, setSeen] = useState(0)
  // The listener below is set up once, and through this it still reaches the newest onShare.
  const note = useEffectEvent((share: number) => {
    // Winding back doesn't shrink the bar, while onShare gets each share as it comes, lower ones
    // included.
    setSeen(before => Math.max(before, share))
    onShare(share)
  })
  useEffect(() => {
    const listen = ({ source, origin, data }: MessageEvent) => {
      // Other frames and windows can post messages here too, so one counts only if it comes from
      // this very frame and from a YouTube host.
      if (source !== frame.current?.contentWindow || !isPlayerHost(origin)) return
      const share = shareIn(data)
      // Compared with undefined because 0 is a real share, at the start of the video.
      if (share !== undefined) note(share)
    }
    addEventListener('message', listen)
    const asking = setInterval(() => {
      // The embedded player reports its state to a page that has sent this, and the enablejsapi=1
      // in its address switches that on.
      const hello = JSON.stringify({ event: 'listening', id: 1, channel: 'widget' })
      frame.current?.contentWindow?.postMessage(hello, '*')
    }, ASKS_EVERY)
    return () => {
      clearInterval(asking)
      removeEventListener('message', listen)
    }
  }, [])
  return (
    <div className="grid gap-3">
      <iframe
        ref={frame}
        title={title}
        src={`${PLAYER_HOST}/embed/${id}?rel=0&enablejsapi=1&origin=${encodeURIComponent(location.origin)}`}
        allow="encrypted-media; picture-in-picture; fullscreen"
        allowFullScreen
        className="aspect-video w-full rounded-lg"
      />
      <p className="flex items-center gap-3 text-compact text-muted">
        <span
          role="progressbar"
          aria-label="How much you've watched"
          aria-valuenow={Math.round(seen)}
          className="relative h-1.5 grow overflow-clip rounded-full bg-line"
        >
          <span
            className="block h-full rounded-full bg-violet"
            style={{ width: `${Math.min(100, seen)}%` }}
          />
          <span
            className="absolute inset-y-0 w-0.5 bg-foreground"
            style={{ left: `${Math.min(99.5, asked)}%` }}
          />
        </span>
        {seen >= asked ? (
          <span className="flex items-center gap-1 text-good">
            <Check aria-hidden="true" className="size-4" />
            Watched
          </span>
        ) : asked === 100 ? (
          'Watch to the end'
        ) : (
          `Watch ${asked}%`
        )}
      </p>
    </div>
  )
}

function isPlayerHost(origin: string) {
  try {
    return /(^|\.)youtube(-nocookie)?\.com$/.test(new URL(origin).hostname)
  } catch {
    return false
  }
}

function shareIn(data: unknown) {
  try {
    // Messages come as JSON text or as objects. Broken JSON, or data without info, throws here or
    // on the next line and ends as undefined, so other messages are passed over.
    const { info } = typeof data === 'string' ? JSON.parse(data) : (data as { info?: unknown })
    const { currentTime, duration } = info as { currentTime?: unknown; duration?: unknown }
    // A duration of 0 would divide by zero, so such a report is dropped.
    if (typeof currentTime !== 'number' || typeof duration !== 'number' || duration <= 0) return undefined
    // With a duration of 200, second 50 gives 25, and from second 198 on it is 100. That way
    // stopping just short of the end still meets an asked 100.
    return currentTime >= duration - AT_ITS_END ? 100 : (100 * currentTime) / duration
  } catch {
    return undefined
  }
}
