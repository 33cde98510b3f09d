/*
 * Shows the company-wide outreach settings, each row saving its own field as soon as it changes.
 * The values drawn come from useSettings, which lays changes still on their way over the saved
 * ones, so a control moves before the server has answered. The server's answer goes up through
 * onSaved and returns as a new boot. Only switching outreach on asks first, as it lets plans begin
 * at once.
 */
import { useId } from 'react'
import { sumOf } from '../../../model/numbers'
import type { OutreachBoot } from '../../../model/outreach/methods'
import type { OutreachSettings } from '../../../model/outreach/plan'
import { plural } from '../../../model/words'
import { ask } from '../../ui/ask'
import { SettingRow, SettingSwitchRow } from '../../ui/form/setting-row'
import { TIME_READING } from '../../ui/inputs/time-input'
import { TypedInput } from '../../ui/inputs/typed-input'
import { Card } from '../../ui/layout'
import { useSettings } from './use-settings'

interface OutreachSwitchesProps {
  boot: OutreachBoot
  onSaved(settings: OutreachSettings): void
}

export function OutreachSwitches({ boot, onSaved }: OutreachSwitchesProps) {
  // Draw from settings, not from boot.settings, or a control would jump back until its save is
  // done. change takes only the fields that differ. If the ceiling goes to 60 and quickly on to
  // 70, the answer to 60 doesn't clear the waiting 70, because a waiting value is dropped only
  // when it equals the one just dealt with. A refused value is dropped the same way, and the saved
  // one shows again.
  const { settings, change } = useSettings(boot.settings, onSaved)
  // Ties the row's label to the input inside it through htmlFor and id.
  const most = useId()
  return (
    <Card tour="out-switch" className="mb-10 divide-y divide-line">
      <SettingSwitchRow
        label="Outreach"
        desc="Off: nothing is sent or called, whatever the plans say."
        on={settings.on}
        onChange={async on => {
          // Switching off goes through at once; switching on is saved only after a yes, so the
          // switch doesn't move while the question is open.
          if (!on || (await askToBegin(boot))) await change({ on })
        }}
      />
      <SettingSwitchRow
        label="AI phone calls"
        desc="Separate switch. Calls go through your own voice-agent account."
        on={settings.voiceOn}
        onChange={voiceOn => change({ voiceOn })}
      />
      <SettingSwitchRow
        label="Agent says it's an AI assistant"
        desc="It tells people at the start that an AI assistant is calling for your company."
        on={settings.identify}
        onChange={identify => change({ identify })}
      />
      <SettingRow label="Calling hours" desc="Calls and WhatsApp wait for these hours, in your local time.">
        <div className="flex items-center gap-2 text-compact text-muted">
          <TypedInput
            {...TIME_READING}
            settled
            label="From"
            value={settings.callFrom}
            onChange={callFrom => change({ callFrom })}
          />
          to
          <TypedInput
            {...TIME_READING}
            settled
            label="To"
            value={settings.callTo}
            onChange={callTo => change({ callTo })}
          />
        </div>
      </SettingRow>
      <SettingSwitchRow
        label="Not on days off and holidays"
        desc="Uses your Time calendar."
        on={settings.skipDaysOff}
        onChange={skipDaysOff => change({ skipDaysOff })}
      />
      <SettingRow
        label="Most calls a day"
        desc="A ceiling for the whole company, so a busy day can't run up a bill."
        htmlFor={most}
      >
        {/* what is wrong with it doesn't push it aside */}
        <div className="sm:*:justify-items-end">
          <TypedInput
            settled
            id={most}
            label="Most calls a day"
            inputMode="numeric"
            value={settings.dailyCap}
            onChange={dailyCap => change({ dailyCap })}
            read={typed => (/^\s*\d+\s*$/.test(typed) ? Number(typed) : undefined)}
            show={String}
            refuse={calls => (calls < 1 ? WHOLE : undefined)}
            step={(calls, by) => calls + by}
            example={WHOLE}
          />
        </div>
      </SettingRow>
    </Card>
  )
}

/**
 * One sentence serves both failures: text that isn't all digits, such as "2.5", and a number below
 * 1, such as "0". Spaces around the digits are accepted. It may stand below the component because
 * it is read on render, after the module has run.
 */
const WHOLE = 'Enter a whole number of 1 or more.'

/**
 * Counts the active people of plans that are on, as plans that are off send nothing. Plans with 3
 * and 4 active people that are on, and one with 3 that is off, give "7 people are waiting in
 * plans. " before the fixed text. With nobody waiting that sentence is left out.
 */
function askToBegin({ plans }: OutreachBoot) {
  const waiting = sumOf(plans, ({ active, stats }) => (active ? stats.active : 0))
  const who = waiting ? `${plural(waiting, 'person is', 'people are')} waiting in plans. ` : ''
  return ask({
    title: 'Turn Outreach on?',
    body: `${who}Plans start calling and messaging people straight away, within your calling hours.`,
    confirm: 'Turn on',
    tone: 'warn',
  })
}
