/*
 * Asks once per department what its people do, for the names in the file that aren't already one
 * of the known functions. Names are grouped by departmentKey, and a choice is stored under that
 * same key, so one answer covers the whole group. The choices live in MatchColumns, which feeds
 * them back into the person rows and drops its check on each change.
 */
import { groupBy } from '../../../model/group-by'
import { departmentKey } from '../../../model/people/department-function'
import { plural } from '../../../model/words'
import { NativeSelect } from '../../ui/form/native-select'
import { ScrollRegion } from '../../ui/scroll-region'
import { SheetSection } from '../kit/sheet-section'
import { type FunctionChoices, functionIn } from './columns'

interface MatchDepartmentsProps {
  /** as the file has them, one for each person */
  names: string[]
  functions: string[]
  chosen: FunctionChoices
  disabled: boolean
  onChange(chosen: FunctionChoices): void
}

/** What the people of each department do, said once for all of them. */
export function MatchDepartments({ names, functions, chosen, disabled, onChange }: MatchDepartmentsProps) {
  // a name without letters says nothing
  const unlike = names.filter(name => departmentKey(name) && !functions.includes(name))
  // Each group lists its names as the file spells them. The first one stands for the group on
  // screen and the rest are only counted: a group of 3 leaves 2 in others, and 2 + 1 reads as 3
  // people.
  const departments = groupBy(unlike, departmentKey)
  // An empty list of names ends here too, which is how MatchColumns hides this section while no
  // column is picked or the file is too long.
  if (!departments.size) return null
  return (
    <SheetSection title="What each department does">
      <ScrollRegion aria-label="Departments" className="max-h-[340px]">
        <ul className="grid grid-cols-1 gap-4">
          {[...departments].map(([key, [name = '', ...others]]) => {
            // Empty while nothing fits the name. The row is then marked and offers "Pick what they
            // do"; that option goes away once there is a value, so a choice can be changed but not
            // emptied.
            const value = functionIn(name, chosen)
            return (
              <li key={key} className="grid items-center gap-x-4 gap-y-1.5 sm:grid-cols-[10rem_1fr]">
                <span className="wrap-anywhere text-compact">
                  <span className="font-medium">{name}</span>{' '}
                  <span className="text-muted">· {plural(others.length + 1, 'person', 'people')}</span>
                </span>
                <NativeSelect
                  aria-label={`What ${name} does`}
                  value={value}
                  disabled={disabled}
                  className={value ? '' : 'border-warn'}
                  onChange={next => onChange({ ...chosen, [key]: next })}
                >
                  {!value && <option value="">Pick what they do</option>}
                  {functions.map(one => (
                    <option key={one}>{one}</option>
                  ))}
                </NativeSelect>
              </li>
            )
          })}
        </ul>
      </ScrollRegion>
    </SheetSection>
  )
}
