/*
 * Changes a goal's current number in place. Enter, Escape and clicking elsewhere all end in the
 * same blur handler, which closes the field first and then decides whether there is anything to
 * save.
 */
import { useRef, useState } from 'react'
import { toast } from 'sonner'
import type { Goal } from '../../../model/projects/project'
import { errorOrRetry } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { LinkButton } from '../../ui/form/link-button'
import { Input } from '../../ui/input'
import { useProjects } from '../data/use-projects'
import { numberIn, numberText } from './goal-words'

/** A link that becomes a field; leaving that saves the number. */
export function GoalNumberUpdate({ goal: { id, now, from } }: { goal: Goal }) {
  const { reload } = useProjects()
  // Undefined means the link shows; an empty string is an open field with nothing in it.
  const [text, setText] = useState<string>()
  // A ref, because blur runs its handler at once, before a state change would be visible to it.
  const isGivenUp = useRef(false)

  const open = () => {
    isGivenUp.current = false
    setText(String(now ?? from ?? ''))
  }
  const leave = async () => {
    const number = numberIn(text ?? '')
    setText(undefined)
    // Compared as numbers: with now at 40, leaving 40.0 in the field sends nothing.
    if (isGivenUp.current || number === null || number === now) return
    try {
      await rpc('projects.goal.save', { id, now: number })
    } catch (error) {
      toast.error(errorOrRetry(error))
      return
    }
    // Reached only after a successful save, so the message comes once the new number is loaded.
    await reload()
    toast.success('Updated.')
  }

  if (text === undefined) return <LinkButton onClick={open}>Update the number</LinkButton>
  return (
    <Input
      autoFocus
      inputMode="decimal"
      autoComplete="off"
      aria-label="Current number"
      value={text}
      onChange={event => setText(numberText(event.target.value))}
      onBlur={() => void leave()}
      onKeyDown={event => {
        if (event.key !== 'Enter' && event.key !== 'Escape') return
        isGivenUp.current = event.key === 'Escape'
        event.currentTarget.blur()
      }}
      className="num w-32 text-right"
    />
  )
}
