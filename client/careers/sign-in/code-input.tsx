import type { Ref } from 'react'
import { CodeBox } from '../../ui/code-box'

interface CodeInputProps {
  value: string
  onChange(code: string): void
  disabled?: boolean
  invalid?: boolean
  inputRef?: Ref<HTMLInputElement>
}

/** For the six digits that were mailed. What is wrong with them stands in the page as `cand-err`. */
export const CodeInput = ({ disabled = false, invalid = false, inputRef, ...rest }: CodeInputProps) => (
  <CodeBox
    {...rest}
    ref={inputRef}
    id="cand-code"
    aria-describedby={invalid ? 'cand-err' : undefined}
    disabled={disabled}
    invalid={invalid}
  />
)
