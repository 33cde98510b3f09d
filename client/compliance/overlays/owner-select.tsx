import { mayIn } from '../../../model/compliance/boot'
import { NativeSelect } from '../../ui/form/native-select'
import { FORM_ENTRY } from '../../ui/input'
import { useCompliance } from '../data/use-compliance'

interface OwnerSelectProps {
  id: string
  /** nothing until somebody, or nobody, is picked */
  value: string | undefined
  onChange(owner: string): void
  /** what stands for nobody, where that will do */
  nobody?: string
}

const UNPICKED = ' '

/** Who gets a task: without the right to assign, only oneself. */
export function OwnerSelect({ id, value, onChange, nobody }: OwnerSelectProps) {
  const { boot } = useCompliance()
  const { me, team } = boot
  const choices = mayIn(boot, 'assign') ? team : team.filter(person => person.id === me.id)
  return (
    <NativeSelect id={id} value={value ?? UNPICKED} onChange={onChange} className={FORM_ENTRY}>
      {value === undefined && (
        <option value={UNPICKED} disabled>
          Pick someone
        </option>
      )}
      {nobody && <option value="">{nobody}</option>}
      {choices.map(({ id: person, name, role }) => (
        <option key={person} value={person}>
          {person === me.id ? `Me (${name})` : [name, role].filter(Boolean).join(' · ')}
        </option>
      ))}
    </NativeSelect>
  )
}
