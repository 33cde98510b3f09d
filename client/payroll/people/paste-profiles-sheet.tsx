import { type PastedRow, pastedText, withPasted } from '../salary/paste/parse-pasted-rows'
import { PasteSheet } from '../salary/paste/paste-sheet'
import { addProfiles, changeProfile, newProfile, useProfiles, type WorkingProfile } from './profile-edits'

/** Adds people from a salary sheet, or updates what those who are there are usually paid. */
export function PasteProfilesSheet({ open, onClose }: { open: boolean; onClose(): void }) {
  const { profiles } = useProfiles()
  function paste(rows: PastedRow[]) {
    const pasted = withPasted(profiles, rows, {
      renew,
      add: row => renew(newProfile({}), row),
    })
    const known = new Set(profiles.map(({ key }) => key))
    const before = new Set(profiles)
    addProfiles(pasted.list.filter(({ key }) => !known.has(key)))
    for (const profile of pasted.list)
      if (known.has(profile.key) && !before.has(profile)) changeProfile(profile)
    return pastedText(pasted)
  }
  return (
    <PasteSheet
      open={open}
      onClose={onClose}
      title="Paste from Excel"
      label="Add these people"
      columns="Rows in the eTDS order: Name, TIN, Basic Pay, Bonus…, House Rent, Conveyance, Medical, Other Allowances, the three non-cash benefits, Employer PF, Others. Heading rows are skipped. A row whose TIN or name is already here updates that person."
      then="Check them, then save the profiles."
      onPaste={paste}
    />
  )
}

/** What the columns don't carry stays, and so does the bonus: that of one month is nobody's usual pay. */
const renew = (profile: WorkingProfile, { name, tin, amounts, comment }: PastedRow): WorkingProfile => ({
  ...profile,
  name,
  tin: tin || profile.tin,
  amounts: { ...profile.amounts, ...amounts, bonus: profile.amounts.bonus },
  comment,
})
