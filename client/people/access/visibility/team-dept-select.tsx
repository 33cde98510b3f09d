/*
 * Chooses a team's department from a select whose last option opens a dialog to make a new one.
 * Existing names go straight to onChange; the new one gets there through the dialog's onSaved.
 */
import { useState } from 'react'
import { NativeSelect } from '../../../ui/form/native-select'
import { DepartmentDialog } from '../departments/department-dialog'

interface TeamDeptSelectProps {
  value: string
  departments: string[]
  disabled: boolean
  /**
   * Gets an empty string when the team is to have no department.
   */
  onChange(department: string): void
}

/** No department has a name of blanks. */
const NEW = ' '

export function TeamDeptSelect({ value, departments, disabled, onChange }: TeamDeptSelectProps) {
  // Counts the requests for a new department. At 0 no dialog is mounted; after that each request
  // changes its key, so it starts afresh rather than with what was typed last time.
  const [isNew, setIsNew] = useState(0)
  const [open, setOpen] = useState(false)
  const choose = (chosen: string) => {
    // The marker for a new department must not reach the parent, which would take it for a name.
    if (chosen !== NEW) return onChange(chosen)
    setIsNew(isNew + 1)
    setOpen(true)
  }
  // The current value is added to the names so that the select can show it even if the list lacks
  // it; the Set drops the double. Blank names go, as "No department" already stands for them.
  return (
    <>
      <NativeSelect
        aria-label="Department"
        title="The department whose people are this team's people"
        value={value}
        disabled={disabled}
        onChange={choose}
        className="h-9 w-44"
      >
        <option value="">No department</option>
        {[...new Set([...departments, value])].filter(Boolean).map(name => (
          <option key={name}>{name}</option>
        ))}
        <option value={NEW}>+ New department…</option>
      </NativeSelect>
      {isNew > 0 && (
        <DepartmentDialog
          key={isNew}
          open={open}
          department={{}}
          people={[]}
          onClose={() => setOpen(false)}
          onSaved={onChange}
        />
      )}
    </>
  )
}
