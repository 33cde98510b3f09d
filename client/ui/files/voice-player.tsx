/*
 * Plays one sound through an audio element without controls and draws its own: a button, a wave
 * with an unseen range input over it, the time and the speed. The controls act on the element, and
 * its events write playing state, position and length back into React state, so the display
 * follows what the element really does.
 */
import { Pause, Play } from 'lucide-react'
import { useRef, useState } from 'react'
import { toast } from 'sonner'
import { mergeClasses } from '../merge-classes'
import { durationLabel } from './duration-label'

const BARS = 28
const SPEEDS = [1, 1.5, 2]
/** gives notes of unknown length a wave, too */
const PLAIN_WAVE = 3

export function VoicePlayer({ url, secs = 0 }: { url: string; secs?: number | undefined }) {
  const audio = useRef<HTMLAudioElement>(null)
  const [isPlaying, setPlaying] = useState(false)
  const [position, setPosition] = useState(0)
  // Starts from the caller's length, 0 when unknown, until the metadata brings a finite one. A
  // duration of Infinity leaves it as it is.
  const [length, setLength] = useState(secs)
  const [speed, setSpeed] = useState(1)

  const playOrPause = () => {
    const player = audio.current
    if (!player) return
    // Only the element is told here; its pause event then changes isPlaying.
    if (isPlaying) return player.pause()
    // Loading a source puts the element's rate back to its default, so the chosen speed is set
    // again before each start.
    player.playbackRate = speed
    player.play().catch(({ name }: Error) => {
      // a pause that came before the first sound is no failure
      if (name !== 'AbortError') toast.error("This sound didn't play. Try again.")
    })
  }
  const seek = (to: number) => {
    // Without a length the slider has no range, so a move is ignored. Otherwise the position is
    // set at once and the wave doesn't wait for the next timeupdate.
    if (!audio.current || !length) return
    audio.current.currentTime = to
    setPosition(to)
  }
  const changeSpeed = () => {
    // Goes round the list: 1.5 is at place 1 and leads to 2 at place 2, from where (2 + 1) % 3 = 0
    // leads back to 1.
    const next = SPEEDS[(SPEEDS.indexOf(speed) + 1) % SPEEDS.length] as number
    setSpeed(next)
    if (audio.current) audio.current.playbackRate = next
  }
  return (
    <div className="flex w-full max-w-[280px] items-center gap-2.5 rounded-lg border border-line bg-card py-2 pr-2.5 pl-2 text-foreground">
      {/* biome-ignore lint/a11y/useMediaCaption: people send these as they are */}
      <audio
        ref={audio}
        src={url}
        preload="metadata"
        onPlay={() => setPlaying(true)}
        onPause={() => setPlaying(false)}
        onEnded={() => {
          setPlaying(false)
          // Empties the wave and lets the label show the whole length again.
          setPosition(0)
        }}
        onTimeUpdate={({ currentTarget }) => setPosition(currentTarget.currentTime)}
        onLoadedMetadata={({ currentTarget: { duration } }) =>
          Number.isFinite(duration) && setLength(duration)
        }
      />
      <button
        type="button"
        aria-label={isPlaying ? 'Pause' : 'Play voice message'}
        onClick={playOrPause}
        className="grid size-9 shrink-0 place-items-center rounded-full bg-violet text-on-violet [&_svg]:size-4"
      >
        {isPlaying ? <Pause fill="currentColor" /> : <Play fill="currentColor" className="ml-0.5" />}
      </button>
      <span className="relative flex h-7 grow items-center justify-between rounded-sm has-focus-visible:outline-2 has-focus-visible:outline-violet">
        {Array.from({ length: BARS }, (_, bar) => (
          <span
            key={bar}
            className={mergeClasses(
              'w-0.5 rounded-full',
              length && bar / BARS < position / length ? 'bg-violet' : 'bg-line-strong',
            )}
            style={{ height: `${30 + 70 * Math.abs(Math.sin(bar * 1.7 + (secs || PLAIN_WAVE)))}%` }}
          />
        ))}
        <input
          type="range"
          aria-label="Position"
          aria-valuetext={durationLabel(position)}
          min={0}
          max={length}
          step={0.1}
          value={position}
          onChange={event => seek(Number(event.target.value))}
          className="absolute inset-0 m-0 size-full cursor-pointer opacity-0"
        />
      </span>
      <span className="num shrink-0 text-muted text-xs">
        {durationLabel(isPlaying || position ? position : length)}
      </span>
      <button
        type="button"
        aria-label="Playback speed"
        onClick={changeSpeed}
        className="num w-8 shrink-0 rounded-md bg-surface py-0.5 text-center font-medium text-2xs"
      >
        {speed}×
      </button>
    </div>
  )
}
