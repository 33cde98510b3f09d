/*
 * Offers quick times within the calling hours, or a picker for any other time, and moves the lead
 * to the chosen one. Both ways end in the same save, which takes the lead off the list before the
 * server has answered and puts it back if the call fails.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { formatBdDateTime, parseBdDateTime } from '../../../model/dates'
import { firstName } from '../../../model/names'
import { nowBd, whenText, whenTextInline } from '../../core/bd-clock'
import { hourOfDay } from '../../core/own-clock'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
import { errorMessage } from '../../ui/form/error-message'
import { useLeads } from '../data/leads-data'
import { useLeadsNav } from '../data/use-leads-nav'
import { BigChoice } from '../kit/big-choice'
import { LeadDrawer } from '../kit/lead-drawer'
import { isInCallHours, quickTimesWithin } from './call-back-picks'
import { LeadTimePicker } from './lead-time-picker'
import type { LeadSheetProps } from './sheet-props'

/** Puts a lead aside until they want to hear of the company again. */
export function CallLaterSheet({ lead, open, onClose }: LeadSheetProps) {
  const { boot, hide } = useLeads()
  const nav = useLeadsNav()
  const [isPicking, setPicking] = useState(false)
  const [value, setValue] = useState('')
  // Undefined while nothing readable is picked, so the three checks below are all false then.
  const picked = parseBdDateTime(value)
  const fn = firstName(lead.name)
  // The two hours as text, joined for the hints under the picker.
  const window = boot.callHours.map(hourOfDay).join(' to ')
  const isPast = picked !== undefined && picked <= nowBd()
  // Leaves past times out, so at most one of the hints shows: a time that has passed and also lies
  // outside the hours is only called past.
  const isOutside = picked !== undefined && !isPast && !isInCallHours(picked, boot.callHours)
  const isValid = picked !== undefined && !isPast && !isOutside

  // Quick times come here straight from their button, without the checks above, since they were
  // already moved into the calling hours.
  const save = async (time: Date) => {
    onClose()
    // Hiding gives back the function that undoes it, and this has to be kept until the outcome is
    // known.
    const bringBack = hide(lead.id)
    nav.today()
    try {
      await rpc('legacy:apiCallLater', lead.id, formatBdDateTime(time))
      toast.success(`Moved to ${whenText(time)}.`)
    } catch (error) {
      // The user is on Today by now, so the lead returns to the list and the reason shows in a
      // toast; the sheet isn't opened again.
      bringBack()
      toast.error(`Couldn’t save: ${errorMessage(error)}`)
    }
  }

  return (
    <LeadDrawer
      open={open}
      onClose={onClose}
      guard={false}
      kicker="Call later"
      title={`When should ${fn} come back?`}
      label="Call later"
    >
      <div className="grid gap-2">
        {quickTimesWithin(boot.callHours).map(({ id, label, at }) => (
          <BigChoice key={id} title={label} desc={whenText(at)} onClick={() => void save(at)} />
        ))}
        {!isPicking && (
          <BigChoice title="Pick a time" desc="Any day and time" onClick={() => setPicking(true)} />
        )}
      </div>
      {isPicking && (
        <>
          <LeadTimePicker kind="call" self={lead.id} value={value} onChange={setValue} />
          <p className={isOutside ? 'text-bad text-compact' : 'text-compact text-muted'}>
            {!picked && `Dhaka time, between ${window}.`}
            {isPast && 'That time has passed. Pick a later one.'}
            {isOutside && `Calls run ${window} Dhaka time. Pick a time in that window.`}
            {isValid && `Call ${fn} ${whenTextInline(picked)} (Dhaka time).`}
          </p>
          <DialogFooter>
            <Button disabled={!isValid} onClick={() => picked && void save(picked)}>
              {isValid ? `Call ${whenTextInline(picked)}` : 'Save this time'}
            </Button>
          </DialogFooter>
        </>
      )}
    </LeadDrawer>
  )
}
