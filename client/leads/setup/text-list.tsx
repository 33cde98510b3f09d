import { Plus, X } from 'lucide-react'
import { useRef, useState } from 'react'
import { lowerFirst } from '../../../model/words'
import { Button } from '../../ui/button'
import { FormInput } from '../../ui/form/form-entries'
import { ICON_BUTTON } from '../../ui/toolbar'

interface TextListProps {
  /** what one of them is called, such as "Source" */
  noun: string
  texts: string[]
  onChange(texts: string[]): void
  placeholder?: string
  most?: number
}

/** Short texts, one a line, in the order in which people will choose from them. */
export function TextList({ noun, texts, onChange, placeholder, most = 100 }: TextListProps) {
  const [isAdding, setAdding] = useState(false)
  const adds = useRef<HTMLButtonElement>(null)
  const name = lowerFirst(noun)
  return (
    <div className="grid gap-2">
      {texts.map((text, place) => (
        <div key={place} className="flex items-center gap-1">
          <FormInput
            aria-label={`${noun} ${place + 1}`}
            maxLength={60}
            placeholder={placeholder}
            autoFocus={isAdding && place === texts.length - 1}
            value={text}
            onChange={typed => onChange(texts.with(place, typed))}
          />
          <button
            type="button"
            aria-label={`Remove ${text || `this ${name}`}`}
            className={ICON_BUTTON}
            onClick={() => {
              // the next line takes its place, and the focus; after the last one there is none
              if (place === texts.length - 1) adds.current?.focus()
              onChange(texts.toSpliced(place, 1))
            }}
          >
            <X aria-hidden="true" />
          </button>
        </div>
      ))}
      {texts.length < most && (
        <div>
          <Button
            ref={adds}
            variant="outline"
            size="sm"
            onClick={() => {
              setAdding(true)
              onChange([...texts, ''])
            }}
          >
            <Plus /> Add a {name}
          </Button>
        </div>
      )}
    </div>
  )
}

export const filled = (texts: string[]) => texts.map(text => text.trim()).filter(Boolean)
