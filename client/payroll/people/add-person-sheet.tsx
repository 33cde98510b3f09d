/*
 * Offers the people who can be added to the payroll: teammates from the directory who have no
 * profile yet, or somebody from outside the team. A choice becomes a new working profile among the
 * shared profile edits, and its key goes to the caller. No save is asked for here.
 */
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { InfoPopover } from '../../ui/form/info-popover'
import { PanelSheet } from '../../ui/form/panel-sheet'
import { NotLoaded } from '../../ui/not-loaded'
import { PeopleList } from '../../ui/pickers/people-list'
import { addProfiles, newProfile, useProfiles, type WorkingProfile } from './profile-edits'
import { ADD_TOUR } from './tours'

interface AddPersonSheetProps {
  open: boolean
  /**
   * Gets the key of the new working profile, not the teammate's id; somebody from outside has no
   * such id.
   */
  onAdded(key: string): void
  onClose(): void
}

/** Somebody new to pay: a colleague, or a person who isn't on the team. */
export const AddPersonSheet = ({ open, onAdded, onClose }: AddPersonSheetProps) => (
  <PanelSheet
    open={open}
    onClose={onClose}
    title="Add someone"
    tour={ADD_TOUR}
    desc={
      <span className="flex items-center gap-1">
        A teammate, or someone not on the team.
        <InfoPopover label="Why pick a teammate">
          Pick a teammate so requests (like asking for their PSR) reach them in the app, or add someone who
          isn't on the team.
        </InfoPopover>
      </span>
    }
  >
    <Candidates onAdded={onAdded} />
  </PanelSheet>
)

function Candidates({ onAdded }: Pick<AddPersonSheetProps, 'onAdded'>) {
  const { profiles } = useProfiles()
  const { data, error, reload } = useLoaded(() => rpc('people.dir'), [], {
    live: false,
    seenAs: 'people.dir',
  })
  if (!data) return <NotLoaded error={error} retry={reload} rows={6} />
  // Matched by the directory id in person, not by the profile's own id, so a teammate with a
  // profile isn't offered a second time.
  const paid = new Set(profiles.map(({ person }) => person))

  // Somebody from outside comes with nothing known, so even the name is still to be filled in. The
  // profile is added before onAdded is called, so that its key can already be found by then.
  function add(known: Partial<WorkingProfile>) {
    const profile = newProfile(known)
    addProfiles([profile])
    onAdded(profile.key)
  }
  return (
    <div data-tour="ap-team" className="pt-3 [&_[cmdk-list]]:max-h-none">
      <PeopleList
        people={data
          .filter(({ id }) => !paid.has(id))
          .map(({ id, name, jobTitle, department }) => ({ id, name, title: jobTitle, group: department }))}
        value=""
        searchLabel="Find a teammate"
        nobody={search => (search ? `Nobody matches “${search}”.` : 'Everybody on the team has a profile.')}
        onChange={id => {
          // The picker hands back only an id, so the name and job title are looked up in the
          // directory again. An id that isn't there adds nobody.
          const person = data.find(one => one.id === id)
          if (person) add({ person: id, name: person.name, designation: person.jobTitle })
        }}
        addSomeone={{ label: 'Someone not on the team', tour: 'ap-other', onChoose: () => add({}) }}
      />
    </div>
  )
}
