/*
 * Shows the options of a question, takes picks by click or by key, and saves them through the
 * player. Picks are places in the options list, counted from 0, and comparing them with the saved
 * ones tells whether there is anything to save. Until it is saved, a changed choice is also handed
 * to useUnsaved. Once the player holds a key for this part, the options show what was right and
 * why.
 */
import { Check } from 'lucide-react'
import { useState } from 'react'
import { Badge } from '../../../ui/badge'
import { Button } from '../../../ui/button'
import { mergeClasses } from '../../../ui/merge-classes'
import { isForPage, useWindowKeys } from '../../../ui/use-window-keys'
import { WrittenText } from '../../../ui/written-text'
import type { PartProps } from './part-props'
import { QuestionHead } from './question-head'
import { useUnsaved } from './use-unsaved'

const LETTERS = 'ABCDEFGHIJ'

export function QuestionView(props: PartProps) {
  const { part, player, readOnly } = props
  const { options = [], kind, draw } = part.data
  const isMulti = kind === 'multi'
  const saved = player.progress?.answers[part.id]?.answer.picks ?? []
  const key = player.progress?.keys[part.id]
  // A draft counts only for the draw now on screen. With neither draft nor draw both sides of the
  // comparison are undefined and match, but then the draft's picks are undefined too, and the
  // saved ones are used.
  const draft = player.drafts.current[part.id]
  // drawn anew, its answers stand in another order
  const [picks, setPicks] = useState((draft?.draw === draw && draft?.picks) || saved)
  // Sorted copies make the order of picking irrelevant and leave the state and the saved list
  // untouched: picks 2, 0 and saved 0, 2 both read "0,2".
  const isChanged = [...picks].sort().join() !== [...saved].sort().join()
  // Taking back every pick is a change, but there is no answer to save.
  const canSave = picks.length > 0 && isChanged

  const pick = (at: number) => {
    // The bound is there for the keys: 7 on a question with four options asks for place 6, which
    // doesn't exist.
    if (readOnly || at >= options.length) return
    if (!isMulti) return setPicks([at])
    setPicks(picks.includes(at) ? picks.filter(one => one !== at) : [...picks, at])
  }
  // A part without a draw gets no draw field at all, rather than one set to undefined.
  const answer = { picks, ...(draw !== undefined && { draw }) }
  const save = () => player.save(part, answer)
  useUnsaved(props, canSave ? answer : undefined)
  useWindowKeys(event => {
    const { key, ctrlKey, metaKey, altKey } = event
    if (ctrlKey || metaKey || altKey || !isForPage(event)) return
    // Turns 1 to 9 and a to i, in either case, into places 0 to 8: "b" has code 98, and 98 - 97
    // gives 1. Any other key gives -1 and is ignored.
    const at = /^[1-9]$/.test(key)
      ? Number(key) - 1
      : /^[a-i]$/i.test(key)
        ? key.toLowerCase().charCodeAt(0) - 97
        : -1
    if (at >= 0) pick(at)
  })

  return (
    <div className="grid gap-5">
      <QuestionHead part={part} />
      {isMulti && <p className="text-muted text-sm">Pick every right answer.</p>}
      <div {...{ role: isMulti ? 'group' : 'radiogroup', 'aria-label': 'Answers' }} className="grid gap-2.5">
        {options.map(({ t }, at) => {
          const isPicked = picks.includes(at)
          // Undefined while there is no key, so nothing is coloured as right or wrong. With a key,
          // a right option is marked even if it wasn't picked, a wrong one only if it was.
          const isRight = key?.ok.includes(at)
          return (
            <button
              key={at}
              type="button"
              {...{ role: isMulti ? 'checkbox' : 'radio', 'aria-checked': isPicked }}
              disabled={readOnly}
              onClick={() => pick(at)}
              className={mergeClasses(
                'flex w-full items-start gap-3 rounded-lg border border-line-strong p-4 text-left text-base transition-colors',
                !readOnly && 'hover:bg-hover',
                isPicked && 'border-violet bg-violet-soft',
                key && isPicked && !isRight && 'border-bad bg-bad-soft',
                isRight && 'border-good bg-good-soft',
              )}
            >
              <span
                aria-hidden="true"
                className={mergeClasses(
                  'grid size-6 shrink-0 place-items-center border border-line-strong text-muted text-xs',
                  isMulti ? 'rounded-sm' : 'rounded-full',
                  isPicked && 'border-violet bg-violet text-on-violet',
                )}
              >
                {isPicked ? <Check className="size-4" /> : LETTERS[at]}
              </span>
              <span className="min-w-0 grow">
                <WrittenText>{t}</WrittenText>
                {key && (isRight || isPicked) && key.why[at] && (
                  <span className="mt-1 block text-muted text-sm">
                    <WrittenText>{key.why[at]}</WrittenText>
                  </span>
                )}
              </span>
              {isRight && <Badge tone="good">Right</Badge>}
            </button>
          )
        })}
      </div>
      {!readOnly && (
        <div className="flex flex-wrap items-center gap-3">
          <Button
            variant={isChanged ? 'default' : 'outline'}
            disabled={player.busy || !canSave}
            onClick={save}
          >
            {saved.length > 0 && !isChanged && <Check />}
            {saved.length ? (isChanged ? 'Change answer' : 'Saved') : 'Save answer'}
          </Button>
          <p className="text-compact text-muted">
            {saved.length > 0 && !isChanged ? (
              "You'll see the right answers after you send it in."
            ) : (
              <>
                <span className="max-md:hidden">Press a letter to pick. </span>Continue saves it too.
              </>
            )}
          </p>
        </div>
      )}
    </div>
  )
}
