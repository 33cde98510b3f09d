/*
 * Lets an area be chosen from a list or added on the spot. A choice is offered to `own.pick` first
 * and reaches `onChange` only if that doesn't take it; an added area is saved, then reported
 * through the same `onChange`.
 */
import { rpc } from '../../core/rpc'
import { NativeSelect } from '../../ui/form/native-select'
import { useAddOwnOption } from '../../ui/form/use-add-own-option'
import { FORM_ENTRY } from '../../ui/input'
import { saved } from '../data/save'
import { useCompliance } from '../data/use-compliance'

interface AreaSelectProps {
  id: string
  value: string
  onChange(area: string): void
  disabled?: boolean
}

/** The areas, to which everybody may add one of their own. */
export function AreaSelect({ id, value, onChange, disabled = false }: AreaSelectProps) {
  const { cats } = useCompliance().boot
  const own = useAddOwnOption({
    what: 'area',
    enabled: !disabled,
    // Hands on the area as the server returned it, not the text as typed.
    add: async text => (await saved(rpc('legacy:apiKxAreaAdd', text))).area,
    onAdded: onChange,
  })
  // The current value joins the list even when `cats` lacks it, since a select can't show a value
  // without an option. The set keeps it from appearing twice.
  return (
    <>
      <NativeSelect
        id={id}
        value={value}
        disabled={disabled}
        onChange={area => own.pick(area) || onChange(area)}
        className={FORM_ENTRY}
      >
        {[...new Set([...cats, value])].map(area => (
          <option key={area}>{area}</option>
        ))}
        {own.option}
      </NativeSelect>
      {own.editor}
    </>
  )
}
