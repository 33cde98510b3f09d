import { useRef } from 'react'

/** Lets somebody choose a file: `pick` opens the choice, and `picker` has to stand somewhere on the page. */
export function useFilePicker(accept: string, onPick: (file: File) => void) {
  const input = useRef<HTMLInputElement>(null)
  return {
    pick: () => input.current?.click(),
    picker: (
      <input
        ref={input}
        type="file"
        hidden
        accept={accept}
        onChange={({ target }) => {
          const [file] = target.files ?? []
          // so that the same one can be picked again
          target.value = ''
          if (file) onPick(file)
        }}
      />
    ),
  }
}
