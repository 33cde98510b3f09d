import type { ComponentProps } from 'react'

interface FileInputProps extends Omit<ComponentProps<'input'>, 'type' | 'value' | 'onChange'> {
  onPick(files: [File, ...File[]]): void
}

/** The device's own choice of files. It isn't seen: the button or label that opens it says what is asked for. */
export const FileInput = ({ onPick, ...input }: FileInputProps) => (
  <input
    {...input}
    type="file"
    onChange={({ target }) => {
      const [first, ...more] = target.files ?? []
      // so that the same file can be picked again
      target.value = ''
      if (first) onPick([first, ...more])
    }}
  />
)
