/*
 * Draws a select of document types grouped by shelf, with an option to add a new one. A new type
 * is sent to the server, kept in local state and chosen at once through onChange, while the list
 * shown merges boot's kinds with these local ones. Until boot is there, a disabled select shows
 * the bare value.
 */
import { type ComponentProps, useState } from 'react'
import type { DocumentKind, DocumentsBoot } from '../../../model/documents/hub'
import { rpc } from '../../core/rpc'
import { NativeSelect } from '../../ui/form/native-select'
import { useAddOwnOption } from '../../ui/form/use-add-own-option'
import { FORM_ENTRY } from '../../ui/input'

interface DocumentKindSelectProps
  extends Omit<ComponentProps<typeof NativeSelect>, 'value' | 'onChange' | 'children'> {
  boot: DocumentsBoot | undefined
  value: string
  onChange(key: string): void
}

/** The type of a document, by shelf; people can add one of their own for everybody. */
export function DocumentKindSelect({ boot, value, onChange, ...rest }: DocumentKindSelectProps) {
  const [added, setAdded] = useState<Pick<DocumentKind, 'key' | 'label'>[]>([])
  // Every choice goes to pick first, and onChange below gets the key only if pick returns
  // something falsy.
  const { option, pick, editor } = useAddOwnOption({
    what: 'type',
    add: name => rpc('documents.type.add', name),
    onAdded: kind => {
      // Drops an earlier entry with the same key, so that adding a type twice does not draw two
      // options under one React key.
      setAdded(was => [...was.filter(({ key }) => key !== kind.key), kind])
      onChange(kind.key)
    },
  })
  if (!boot)
    return (
      <NativeSelect {...rest} disabled value={value} onChange={onChange} className={FORM_ENTRY}>
        <option>{value}</option>
      </NativeSelect>
    )
  // Without this merge, a type chosen right after it was added would have no option to show until
  // boot lists it.
  const kinds = withAdded(boot.kinds, added)
  return (
    <div>
      <NativeSelect
        {...rest}
        value={value}
        onChange={key => pick(key) || onChange(key)}
        className={FORM_ENTRY}
      >
        {boot.shelves.map(shelf => {
          // A shelf without kinds draws nothing, so no heading stands over an empty group.
          const shelved = kinds.filter(kind => kind.shelf === shelf.key)
          return (
            shelved.length > 0 && (
              <optgroup key={shelf.key} label={shelf.label}>
                {shelved.map(({ key, label }) => (
                  <option key={key} value={key}>
                    {label}
                  </option>
                ))}
              </optgroup>
            )
          )
        })}
        {option}
      </NativeSelect>
      {editor}
    </div>
  )
}

/** Until the page reads its kinds again, new ones are like Other in all but their name. */
function withAdded(kinds: DocumentKind[], added: Pick<DocumentKind, 'key' | 'label'>[]) {
  const other = kinds.find(({ key }) => key === 'other')
  const known = new Set(kinds.map(({ key }) => key))
  // The spread order matters: a new kind takes its shelf from Other, then its own key and label
  // win. Keys that boot already lists are skipped, and without an Other there is no shelf to
  // borrow, so the added ones are left out.
  return other
    ? [...kinds, ...added.filter(({ key }) => !known.has(key)).map(kind => ({ ...other, ...kind }))]
    : kinds
}
