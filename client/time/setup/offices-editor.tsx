/*
 * Shows the company's offices and lets people add, edit and remove them. The setting is one list,
 * so each change saves all of it. A removal hides the office at once but is saved only when it can
 * no longer be undone, so changes can overlap. To keep one from overwriting another, each builds
 * on the newest list, held in a ref, and not on the offices of the render it began in.
 */
import { Building2, Plus } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { MOST_OFFICES, type NewOffice } from '../../../model/time/settings'
import { LinkButton } from '../../ui/form/link-button'
import { undoToast, useHiddenSet } from '../../ui/undo-toast'
import { useTime } from '../use-time-boot'
import { OfficeDialog } from './office-dialog'
import { useSaveTimeSettings } from './use-save-time-settings'

/** The company's own offices, which count for everyone. */
export function OfficesEditor() {
  const { offices } = useTime().boot.settings
  // Undefined keeps the dialog closed, an empty object opens it for a new office, and an office
  // opens it for a change.
  const [edited, setEdited] = useState<Partial<NewOffice>>()
  const { gone, hide, show } = useHiddenSet()
  const saveSettings = useSaveTimeSettings()
  /** what the next save starts from, also when an earlier one is still on its way */
  const newest = useRef<NewOffice[]>(offices)
  // Takes over the list from the boot when that changes, with the ids that new offices have been
  // given by then.
  useEffect(() => {
    newest.current = offices
  }, [offices])

  const save = (changed: NewOffice[]) => {
    // Set before the request goes out, so a change made in the meantime starts from this list.
    newest.current = changed
    return saveSettings({ offices: changed })
  }
  const remove = (office: NewOffice) => {
    // Worked out once, so hiding, filtering and showing again all use the same key even when the
    // list has changed in between.
    const key = keyOf(office)
    undoToast({
      done: `${office.name} removed`,
      hide: () => hide(key),
      restore: () => show(key),
      run: async () => {
        // Reads the newest list when the removal is carried out, not at the click. With Gulshan,
        // Savar and Tongi, removing Savar sends Gulshan and Tongi; removing Tongi after that
        // filters this shorter list and sends Gulshan alone.
        await save(newest.current.filter(other => keyOf(other) !== key))
        // Clears the key once the save has ended. An office that is still in the list, as when the
        // save was refused, is seen again, and a later one with the same key won't be hidden.
        show(key)
      },
    })
  }
  // A removed office drops out here while the setting still holds it.
  const shown = offices.filter(office => !gone.has(keyOf(office)))
  return (
    <div className="px-5 py-3.5">
      <div className="flex items-start gap-4">
        <div className="min-w-0 grow">
          <h3 className="font-medium text-sm">
            Company offices <span className="font-normal text-muted">(optional)</span>
          </h3>
          <p className="mt-0.5 text-compact text-muted">
            A check-in near one counts as at the office, for everyone.
          </p>
        </div>
        {shown.length < MOST_OFFICES && (
          <LinkButton onClick={() => setEdited({})}>
            <span className="flex items-center gap-1 whitespace-nowrap text-compact">
              <Plus className="size-3.5" aria-hidden="true" />
              Add an office
            </span>
          </LinkButton>
        )}
      </div>
      {shown.length > 0 && (
        <ul className="mt-3 grid gap-2 @lg:grid-cols-2">
          {shown.map(office => (
            <li
              key={keyOf(office)}
              data-item=""
              className="flex gap-3 rounded-md border border-line px-3 py-2.5"
            >
              <Building2 className="mt-0.5 size-4 shrink-0 text-muted" aria-hidden="true" />
              <div className="num min-w-0 grow text-compact">
                <p className="truncate font-medium text-sm">{office.name}</p>
                <p className="text-muted">
                  within {office.radius} m of {office.lat.toFixed(4)}, {office.lng.toFixed(4)}
                </p>
                <p className="mt-1.5 flex gap-4">
                  <LinkButton data-focus={keyOf(office)} onClick={() => setEdited(office)}>
                    Edit<span className="sr-only"> {office.name}</span>
                  </LinkButton>
                  <LinkButton onClick={() => remove(office)}>
                    Remove<span className="sr-only"> {office.name}</span>
                  </LinkButton>
                </p>
              </div>
            </li>
          ))}
        </ul>
      )}
      <OfficeDialog
        office={edited}
        onClose={() => setEdited(undefined)}
        onSave={office => save(withOffice(newest.current, office, edited))}
      />
    </div>
  )
}

/** An office has no id until the service has answered. */
const keyOf = ({ id, name, lat, lng }: NewOffice) => id ?? `${name}@${lat},${lng}`

/** In the place of the one that was edited, else at the end. */
function withOffice(offices: NewOffice[], office: NewOffice, edited: Partial<NewOffice> = {}) {
  // Searches by the office as it was before the edit: without an id the key is made of name and
  // place, which the edit may have changed. For a new office edited is empty, its key matches none
  // of the others and the result is -1, so the office is added at the end.
  const at = offices.findIndex(other => keyOf(other) === keyOf(edited as NewOffice))
  // Both ways make a new array, which matters because this list can be the very one that the boot
  // holds.
  return at < 0 ? [...offices, office] : offices.with(at, office)
}
