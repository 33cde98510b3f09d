/*
 * Shows what was spent on an ad as a link that turns into a number field when clicked. Leaving the
 * field runs save, and the Enter key and the check button get there too, by making the field lose
 * focus through leave. The field closes once the amount is unchanged or onSave reports success.
 */
import { Check, Plus } from 'lucide-react'
import { type SyntheticEvent, useState } from 'react'
import { formatTakaGrouped } from '../../../../model/money-text'
import { Button } from '../../../ui/button'
import { LinkButton } from '../../../ui/form/link-button'
import { NumberInput } from '../../../ui/form/number-input'

interface AdSpendEditorProps {
  spend: number
  onSave(taka: number): Promise<boolean>
}

/** What an ad cost: written in place, saved when it's left. */
export function AdSpendEditor({ spend, onSave }: AdSpendEditorProps) {
  // undefined stands for an empty field; a spend of 0 opens that way, so the placeholder shows
  // instead of a 0 to erase.
  const [draft, setDraft] = useState<number>()
  const [isOpen, setOpen] = useState(false)
  if (!isOpen)
    return (
      <LinkButton
        aria-label={spend ? `Ad spend ${formatTakaGrouped(spend)}. Change it` : 'Add the ad spend'}
        onClick={() => {
          setDraft(spend || undefined)
          setOpen(true)
        }}
      >
        {spend ? (
          `${formatTakaGrouped(spend)} spend`
        ) : (
          <>
            <Plus aria-hidden="true" className="inline size-3.5" />
            Add spend
          </>
        )}
      </LinkButton>
    )
  const save = async () => {
    // An emptied field counts as 0. With a spend of 500, clearing it calls onSave(0), while
    // leaving 500 calls nothing and just closes. If onSave gives false, the field stays open with
    // what was typed.
    const taka = draft ?? 0
    if (taka === spend || (await onSave(taka))) setOpen(false)
  }
  // React's onBlur bubbles, so the fieldset hears the input. The button cancels mousedown to keep
  // focus in the input; otherwise pressing it would blur and save before the click arrived.
  return (
    <fieldset
      className="inline-flex items-center gap-1 align-middle"
      onBlur={save}
      onFocus={({ target }) => target instanceof HTMLInputElement && target.select()}
      onKeyDown={event => {
        if (event.key === 'Enter') leave(event)
        if (event.key === 'Escape') setOpen(false)
      }}
    >
      <NumberInput
        autoFocus
        grouped
        step={1}
        max={999_999_999}
        prefix="৳"
        label="Ad spend in taka"
        placeholder="0"
        value={draft}
        onChange={setDraft}
        width={130}
        className="h-8"
      />
      <Button
        variant="ghost"
        size="icon"
        aria-label="Save spend"
        className="size-8"
        onMouseDown={event => event.preventDefault()}
        onClick={leave}
      >
        <Check />
      </Button>
    </fieldset>
  )
}

/** Leaving the field saves it. */
function leave({ currentTarget }: SyntheticEvent) {
  // currentTarget is the fieldset for Enter and the button for a click; closest also matches the
  // element itself, so both find the same input.
  const input = currentTarget.closest('fieldset')?.querySelector('input')
  // nobody leaves what they weren't in
  input?.focus()
  input?.blur()
}
