/*
 * Asks for a section name in a single row, where Enter or the button adds it and Escape closes
 * without adding.
 */
import { useEffect, useRef, useState } from 'react'
import { LONGEST } from '../../../model/fields/limits'
import { Button } from '../../ui/button'
import { FormInput } from '../../ui/form/form-entries'
import { useOwnKeys } from '../../ui/form/use-own-keys'

interface NewSectionFormProps {
  placeholder: string
  onAdd(name: string): void
  onClose(): void
}

export function NewSectionForm({ placeholder, onAdd, onClose }: NewSectionFormProps) {
  const [name, setName] = useState('')
  const row = useRef<HTMLDivElement>(null)
  // The empty dependency list moves the focus once, on mount, and not again while typing.
  useEffect(() => row.current?.querySelector('input')?.focus(), [])
  const add = () => {
    // Trimming comes before the cut, so leading spaces don't use up the length. A blank name adds
    // nothing but still closes the form.
    const section = name.trim().slice(0, LONGEST.section)
    if (section) onAdd(section)
    onClose()
  }
  useOwnKeys(true, row, { Enter: add, Escape: onClose })
  return (
    <div ref={row} className="flex gap-2">
      <FormInput
        aria-label="Section name"
        placeholder={placeholder}
        maxLength={LONGEST.section}
        value={name}
        onChange={setName}
      />
      <Button variant="outline" className="h-11 sm:h-10" onClick={add}>
        Add
      </Button>
    </div>
  )
}
