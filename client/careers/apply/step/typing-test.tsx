/*
 * Lets a candidate type a passage within a time limit and saves the text as the answer to the
 * question. The first change starts the clock; a tick four times a second updates the seconds left
 * and ends the test at the limit, as the Done button does before it. The text itself lives in the
 * answer and not in this component, while the start, the end and the time used are local and begin
 * anew on a new mount.
 */
import { useEffect, useState } from 'react'
import type { AskedBlock } from '../../../../model/careers/candidate'
import type { TypedText } from '../../../../model/hiring/application'
import { useLatest } from '../../../core/use-latest'
import { QUIET, SECONDARY, TEXT_AREA } from '../../frame/controls'
import { Saved } from '../kit/saved'
import type { BlockAnswerState } from './use-block-answer'

/**
 * In seconds: the limit of a block that sets none.
 */
const LONGEST = 60
/**
 * In milliseconds: how long typing has to rest before a write goes out.
 */
const PAUSE = 600

interface TypingTestProps {
  block: AskedBlock
  answer: BlockAnswerState
}

/** A passage to type against the clock, which starts with the first key. */
export function TypingTest({ block, answer }: TypingTestProps) {
  const { text: passage = '', q, lang, limitSec: limit = LONGEST } = block
  const test = useTypingTest(answer, limit)
  const language = lang === 'bn' ? 'bn' : undefined
  // Paste and drop are refused and the browser's corrections are off, so the text is what was
  // typed by hand. The passage can't be selected for the same reason.
  return (
    <>
      <section
        aria-label="Type this"
        lang={language}
        className="select-none whitespace-pre-line rounded-lg border border-line bg-surface p-4 text-lg leading-relaxed"
      >
        {passage || q}
      </section>
      <textarea
        aria-label="Your typing"
        lang={language}
        placeholder="Start typing: the timer starts with your first key"
        spellCheck={false}
        autoCorrect="off"
        autoCapitalize="off"
        autoComplete="off"
        disabled={test.isDone}
        value={test.text}
        onChange={event => test.type(event.target.value)}
        onPaste={event => event.preventDefault()}
        onDrop={event => event.preventDefault()}
        className={`${TEXT_AREA} min-h-40 disabled:opacity-70`}
      />
      <div className="flex min-h-12 items-center justify-between gap-4">
        <p className="num font-medium text-base">
          {test.isDone ? 'Done' : test.isRunning ? `${test.secondsLeft}s left` : `${limit}s once you start`}
        </p>
        {test.isRunning && (
          <button type="button" className={SECONDARY} onClick={test.finish}>
            Done
          </button>
        )}
      </div>
      {language && !test.isDone && (
        <button type="button" className={`${QUIET} -ml-4`} onClick={test.skip}>
          I can't type Bangla yet
        </button>
      )}
      {test.cantType && <p className="text-base">Noted. It won't count against you.</p>}
      <Saved save={answer.save} />
    </>
  )
}

/** What is typed saves itself on the way, so that a phone which goes out leaves what was done until then. */
function useTypingTest({ value, write }: BlockAnswerState, limit: number) {
  const saved = value as TypedText | null | undefined
  const [startedAt, setStartedAt] = useState<number>()
  const [isFinished, setFinished] = useState(false)
  const [used, setUsed] = useState(0)
  const isRunning = startedAt !== undefined && !isFinished
  // A saved answer may be undefined or null, which counts as no text.
  const text = saved?.text ?? ''

  // Run by the button and by the interval, which may have been set up many keys ago, so it has to
  // see the text of the latest render.
  const finish = useLatest(() => {
    // whoever typed nothing after all begins anew
    if (!text.trim()) return setStartedAt(undefined)
    setFinished(true)
    // No pause is given, so the final text doesn't wait as the ones in between do.
    write({ text, seconds: secondsSince(startedAt, limit) })
  })
  useEffect(() => {
    if (!isRunning) return
    const timer = setInterval(() => {
      // Taken from the clock and not by counting ticks, so ticks that a browser delays don't
      // lengthen the test.
      const used = (Date.now() - startedAt) / 1000
      setUsed(used)
      if (used >= limit) finish()
    }, 250)
    return () => clearInterval(timer)
  }, [isRunning, startedAt, limit, finish])

  // Text that is there without a running clock comes from an earlier visit, and the test is then
  // done: a reload gives no second try. The seconds are rounded up, so 59.8 of 60 used still shows
  // 1 s, and 60.1 shows 0.
  return {
    ...{ isRunning, text, finish },
    isDone: isFinished || (!isRunning && Boolean(text || saved?.cantType)),
    cantType: saved?.cantType,
    secondsLeft: Math.max(0, Math.ceil(limit - used)),
    type(text: string) {
      if (startedAt === undefined) {
        setUsed(0)
        setStartedAt(Date.now())
      }
      // On the first key `startedAt` is still undefined in this render, so secondsSince counts
      // from now and gives 1.
      write({ text, seconds: secondsSince(startedAt, limit) }, PAUSE)
    },
    skip() {
      // Also stops a clock that already runs.
      setFinished(true)
      write({ text: '', seconds: 1, cantType: true })
    },
  }
}

/**
 * Whole seconds from 1 to the limit: 12.4 s gives 12, no start gives 1, and 75 s with a limit of
 * 60 gives 60.
 */
const secondsSince = (start = Date.now(), limit = LONGEST) =>
  Math.min(limit, Math.max(1, Math.round((Date.now() - start) / 1000)))
