/*
 * Draws the controls of a dictation whose state lives in useDictation; nothing is kept here. When
 * idle there is a microphone and a language switch. While it starts or listens, the same
 * microphone finishes it, and a status text with a cancel button takes the place of the switch.
 */
import { Mic, X } from 'lucide-react'
import type { MouseEvent } from 'react'
import { mergeClasses } from '../../../ui/merge-classes'
import { Spinner } from '../../../ui/spinner'
import { ICON_BUTTON } from '../../../ui/toolbar'
import type { useDictation } from './use-dictation'

interface DictationButtonProps {
  /**
   * Typed from what the hook returns, so the two can't drift apart. The caller runs the hook and
   * passes its result in.
   */
  dictation: ReturnType<typeof useDictation>
  disabled: boolean
}

/** The microphone of the message box, where the phone can listen. */
export function DictationButton({ dictation, disabled }: DictationButtonProps) {
  const { isThere, state, language, start, finish, cancel, switchLanguage } = dictation
  // isThere begins as false and turns true once the phone has said that it can, so nothing shows
  // until then.
  if (!isThere) return null
  // 'starting' counts as active too: a second tap then finishes instead of starting again. An
  // active microphone also ignores disabled, so that a running dictation can still be ended.
  const isActive = state !== 'idle'
  // Each button holds back its mousedown through keepFocus, as the default would take the focus
  // from the message box. The status element at the end stays mounted and only changes its text,
  // which is how screen readers notice a change.
  return (
    <>
      <button
        type="button"
        aria-pressed={isActive}
        aria-label={isActive ? 'Finish dictation' : `Dictate in ${language.name}`}
        title={isActive ? 'Finish dictation' : `Dictate (${language.name})`}
        data-vexo-mic={state}
        disabled={disabled && !isActive}
        onMouseDown={keepFocus}
        onClick={isActive ? finish : start}
        className={mergeClasses(
          ICON_BUTTON,
          'vexo-mic relative rounded-full',
          isActive && 'bg-bad-soft text-bad hover:bg-bad-soft hover:text-bad',
        )}
      >
        <Mic aria-hidden="true" />
        {state === 'starting' && <Spinner className="absolute inset-0.5 size-8 border-1" />}
      </button>
      {isActive ? (
        <>
          <span aria-hidden="true" className="ml-1 min-w-0 truncate text-2xs text-bad">
            {state === 'starting' ? 'Starting…' : `Listening (${language.short})… tap the mic to finish`}
          </span>
          <button
            type="button"
            aria-label="Cancel dictation"
            title="Cancel dictation"
            onMouseDown={keepFocus}
            onClick={cancel}
            className={ICON_BUTTON}
          >
            <X />
          </button>
        </>
      ) : (
        <button
          type="button"
          aria-label={`Dictation language: ${language.name}. Switch`}
          onMouseDown={keepFocus}
          onClick={switchLanguage}
          className="h-7 shrink-0 rounded-full px-2 text-muted text-xs hover:bg-hover"
        >
          {language.short}
        </button>
      )}
      <span role="status" className="sr-only">
        {{ idle: '', starting: 'Starting dictation', listening: 'Listening' }[state]}
      </span>
    </>
  )
}

/** The keyboard stays as it is. */
const keepFocus = (event: MouseEvent) => event.preventDefault()
