import { useRef } from 'react'
import { FileInput } from './file-input'

/** Lets somebody choose a file: `pick` opens the choice, and `picker` has to stand somewhere on the page. */
export function useFilePicker(accept: string, onPick: (file: File) => void) {
  const input = useRef<HTMLInputElement>(null)
  return {
    pick: () => input.current?.click(),
    picker: <FileInput ref={input} hidden accept={accept} onPick={([file]) => onPick(file)} />,
  }
}
