/*
 * Lets a colour be chosen in three ways that all report through one `onChange`: a swatch of the
 * palette, the browser's colour field, or a typed hex code. Swatches report a palette key, the
 * other two a lowercase hex code. The parent holds the chosen value; only the text being typed is
 * kept here, and it's brought in line when the value changes from outside.
 */
import { Check } from 'lucide-react'
import { useId, useState } from 'react'
import { isHexColor, isLabelColor, LABEL_COLORS } from '../../../model/label-colors'
import { Input } from '../../ui/input'
import { mergeClasses } from '../../ui/merge-classes'

interface ColorChoiceProps {
  /** a name of the palette, or a colour of one's own */
  value: string
  onChange(color: string): void
  disabled?: boolean
}

/**
 * `relative` matters: the invisible input inside is stretched over the swatch and takes its
 * clicks.
 */
const SWATCH = 'relative grid size-6 place-items-center rounded-full text-white'
const RAINBOW = 'conic-gradient(#e5484d, #e2a336, #30a46c, #00a2c7, #5b5bd6, #d6409f, #e5484d)'

export function ColorChoice({ value, onChange, disabled = false }: ColorChoiceProps) {
  // Empty for a palette name, which then shows the rainbow and no code. Lowercase makes it
  // comparable with what `codeIn` returns.
  const own = isHexColor(value) ? value.toLowerCase() : ''
  // Radios with the same name form one group across the page, so each instance needs a name of its
  // own.
  const group = useId()
  return (
    <div className="grid gap-2.5">
      <div role="radiogroup" aria-label="Colour" className="flex flex-wrap gap-2">
        {Object.entries(LABEL_COLORS).map(([key, { dot, name }]) => (
          <label key={key} title={name} style={{ background: dot }} className={mergeClasses(SWATCH, FOCUSED)}>
            <input
              type="radio"
              name={group}
              aria-label={name}
              checked={key === value}
              disabled={disabled}
              onChange={() => onChange(key)}
              className="absolute inset-0 cursor-pointer opacity-0 disabled:cursor-default"
            />
            {key === value && <Check className="size-3.5" aria-hidden="true" />}
          </label>
        ))}
      </div>
      <div className="flex items-center gap-2">
        <span style={{ background: own || RAINBOW }} className={mergeClasses(SWATCH, FOCUSED, 'shrink-0')}>
          <input
            type="color"
            aria-label="Any colour"
            title="Any colour"
            value={own || '#7238da'}
            disabled={disabled}
            onChange={event => onChange(event.target.value.toLowerCase())}
            className="absolute inset-0 size-full cursor-pointer opacity-0 disabled:cursor-default"
          />
        </span>
        <ColorCode own={own} onChange={onChange} disabled={disabled} />
        <span className="ml-auto text-muted text-xs">
          {own ? 'Your own colour' : isLabelColor(value) && LABEL_COLORS[value].name}
        </span>
      </div>
    </div>
  )
}

/**
 * The inputs have no opacity, so their own focus ring would be invisible; the element around them
 * draws it instead.
 */
const FOCUSED =
  'has-focus-visible:outline-2 has-focus-visible:outline-violet has-focus-visible:outline-offset-2'

function ColorCode({ own, onChange, disabled }: { own: string } & Omit<ColorChoiceProps, 'value'>) {
  // `own` is stored beside the text to notice when the value from outside has changed. Typing
  // "5B5BD6" reports "#5b5bd6"; when that comes back as `own`, it equals the code in the text, so
  // the field keeps "5B5BD6" and isn't rewritten under the cursor. A swatch chosen afterwards
  // makes `own` empty, which clears the field.
  const [typed, setTyped] = useState({ text: own, own })
  // a colour chosen elsewhere shows here; one that was typed stays as it was typed
  if (typed.own !== own) setTyped({ text: codeIn(typed.text) === own ? typed.text : own, own })

  // The text is kept whatever it is, but an unfinished code isn't reported, so the last valid
  // colour stands while somebody types.
  const type = (text: string) => {
    setTyped({ text, own })
    const code = codeIn(text)
    if (code) onChange(code)
  }
  return (
    <Input
      aria-label="Colour code"
      placeholder="#hex code"
      spellCheck={false}
      value={typed.text}
      disabled={disabled}
      onChange={event => type(event.target.value)}
      className="num h-8 w-28"
    />
  )
}

/**
 * Accepts the code with or without "#", in either case and with spaces around it: " 30A46C" gives
 * "#30a46c". Anything that isn't a hex colour gives an empty string.
 */
function codeIn(text: string) {
  const code = `#${text.trim().replace(/^#/, '')}`.toLowerCase()
  return isHexColor(code) ? code : ''
}
