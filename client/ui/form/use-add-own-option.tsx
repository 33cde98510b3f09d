import { Plus, X } from 'lucide-react'
import { useRef, useState } from 'react'
import { toast } from 'sonner'
import { errorOr } from '../../core/error-texts'
import { Button } from '../button'
import { Input } from '../input'
import { Spinner } from '../spinner'
import { useOwnKeys } from './use-own-keys'

/** No real choice has this value. */
export const ADD_OWN_VALUE = '\0own'

const SHORTEST = 2
const LONGEST = 38

interface AddOwnOptions<Value> {
  /** the noun for a choice, such as "channel" */
  what: string
  /** saves the new choice and answers the value to select */
  add(text: string): Promise<Value>
  onAdded(value: Value): void
  enabled?: boolean
}

/**
 * Lets people extend the choices of a select box for everyone. The `option` stands last in it, the `editor` below it,
 * and its change handler leaves alone what `pick` took.
 */
export function useAddOwnOption<Value>({ what, add, onAdded, enabled = true }: AddOwnOptions<Value>) {
  const [open, setOpen] = useState(false)
  const [text, setText] = useState('')
  const [saving, setSaving] = useState(false)
  const row = useRef<HTMLDivElement>(null)
  const select = useRef<Element>(null)
  const choice = text.replace(/\s+/g, ' ').trim()

  const close = () => {
    setOpen(false)
    setText('')
    if (select.current instanceof HTMLElement) select.current.focus()
  }
  const save = async () => {
    if (choice.length < SHORTEST || saving) return
    setSaving(true)
    try {
      onAdded(await add(choice))
      toast.success(`“${choice}” added. Everyone in your company can pick it now.`)
      close()
    } catch (error) {
      toast.error(errorOr(error, "That didn't save."))
      row.current?.querySelector('input')?.focus()
    } finally {
      setSaving(false)
    }
  }
  useOwnKeys(open, row, { Enter: save, Escape: close })

  return {
    open,
    option: enabled && <option value={ADD_OWN_VALUE}>+ Add your own {what}…</option>,
    pick: (value: string) => {
      if (value !== ADD_OWN_VALUE) return false
      select.current = document.activeElement
      setOpen(true)
      return true
    },
    editor: open && (
      <div ref={row} className="mt-2 flex items-center gap-2">
        <Input
          autoFocus
          value={text}
          maxLength={LONGEST}
          placeholder={`New ${what}`}
          aria-label={`New ${what}`}
          onChange={event => setText(event.target.value)}
        />
        <Button
          className="h-9 bg-violet text-on-violet hover:bg-violet/90"
          disabled={saving || choice.length < SHORTEST}
          onClick={save}
        >
          {saving ? <Spinner /> : <Plus />}
          Add
        </Button>
        <Button variant="ghost" size="icon" aria-label="Cancel" onClick={close}>
          <X />
        </Button>
      </div>
    ),
  }
}
