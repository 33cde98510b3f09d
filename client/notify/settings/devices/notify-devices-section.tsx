/*
 * Shows the settings that hold for all of somebody's devices and applies each change at once. The
 * data belongs to the parent: change sends the wish to the service, hands the answer up through
 * onChange, and the new data comes back down as a prop. Pause is given the same change, so it
 * shares its busy state. Sounds stands apart, as it reads and writes settings of this device
 * without calling the service.
 */
import {
  BellRing,
  CalendarOff,
  MonitorSmartphone,
  MoonStar,
  PartyPopper,
  Play,
  Smartphone,
} from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import type { DeviceQuiet, QuietChange } from '../../../../model/notify/methods'
import { isSoundOn, setSoundOn } from '../../../core/celebrate'
import { isNotifySoundOn, playDing, setNotifySound } from '../../../core/notify-sound'
import { rpc } from '../../../core/rpc'
import { Button } from '../../../ui/button'
import { useStep } from '../../../ui/form/use-saving'
import { Card, Section } from '../../../ui/layout'
import { Switch } from '../../../ui/switch'
import { BatteryTip } from './battery-tip'
import { devicesText, pauseEndText, tomorrowAtNine } from './device-texts'
import { PushSelfTest } from './push-self-test'
import { SettingRow } from './setting-row'

interface NotifyDevicesSectionProps {
  data: DeviceQuiet
  /** the service has it already */
  onChange(data: DeviceQuiet): void
}

/** What reaches somebody's phones and browsers as a whole, and the sounds of this one. */
export function NotifyDevicesSection({ data, onChange }: NotifyDevicesSectionProps) {
  // One busy state covers the switches and the pause buttons, so while a change is under way the
  // others wait.
  const { busy, step } = useStep()
  const { phone, phones, webs } = data
  // Empty when both counts are 0. The row below then has no title or tint and tells how to get a
  // first device; 2 phones and 1 browser give "2 of your phones and 1 browser".
  const where = devicesText(phones, webs)
  // Callers pass just the field they change, such as { off: true }, and the words to show once it
  // is done. The switches follow data, so they move when the answer is in, not on the click.
  const change = (wanted: QuietChange, done: string) =>
    step('change', async () => {
      // The answer takes the place of the whole data. If the call rejects, neither onChange nor
      // the toast is reached and the old settings stay on screen.
      onChange(await rpc('notify.phone', wanted))
      toast.success(done)
    })

  return (
    <Section title="Your devices" tour="np-phone">
      <Card>
        <SettingRow
          icon={MonitorSmartphone}
          tinted={Boolean(where) && !phone.off}
          title={where && `Notifications go to ${where}.`}
          desc={
            where
              ? 'The Device switches below decide which.'
              : 'Notifications arrive once the VexoKX app is on your phone, or you turn them on in a browser.'
          }
        />
        <BatteryTip />
        <Sounds />
        <SettingRow
          icon={Smartphone}
          title="Device notifications"
          desc={
            phone.off
              ? 'Off on every phone and browser. The bell and email carry on.'
              : 'On, as chosen below.'
          }
        >
          <Switch
            aria-label="Device notifications"
            checked={!phone.off}
            disabled={Boolean(busy)}
            onCheckedChange={on =>
              change({ off: !on }, on ? 'Device notifications on' : 'Device notifications off')
            }
          />
        </SettingRow>
        {!phone.off && <Pause until={phone.until} busy={Boolean(busy)} change={change} />}
        <SettingRow
          icon={CalendarOff}
          title="Quiet while I'm on leave"
          desc="On approved leave days nothing rings, except what must reach you."
        >
          <Switch
            aria-label="Quiet while I'm on leave"
            checked={phone.leave}
            disabled={Boolean(busy)}
            onCheckedChange={leave => change({ leave }, 'Saved')}
          />
        </SettingRow>
        <PushSelfTest />
      </Card>
    </Section>
  )
}

/**
 * The two readers are handed to useState as functions, so they run on the first render and not on
 * each one. From then on the state is what the switches show.
 */
function Sounds() {
  const [dings, setDings] = useState(isNotifySoundOn)
  const [chimes, setChimes] = useState(isSoundOn)
  return (
    <>
      <SettingRow
        icon={BellRing}
        title="Notification sound"
        desc="A short chime when a notification or a message arrives. This device only."
      >
        <Button
          variant="ghost"
          size="sm"
          aria-label="Play the notification sound"
          onClick={() => playDing(true)}
        >
          <Play />
          Play
        </Button>
        <Switch
          aria-label="Notification sound"
          checked={dings}
          onCheckedChange={on => {
            // The state moves the switch and the setter keeps the choice. One without the other
            // would leave the screen and the setting apart.
            setDings(on)
            setNotifySound(on)
            // Lets somebody hear what they have just switched on; switching off stays silent.
            if (on) playDing(true)
          }}
        />
      </SettingRow>
      <SettingRow
        icon={PartyPopper}
        title="Sounds"
        desc="A soft chime when a month closes, a deal is won or setup finishes. This device only."
      >
        <Switch
          aria-label="Sounds"
          checked={chimes}
          onCheckedChange={on => {
            // Kept in step the same way as the switch above, but without playing a sample.
            setChimes(on)
            setSoundOn(on)
          }}
        />
      </SettingRow>
    </>
  )
}

interface PauseProps {
  /**
   * The end of the pause, or an empty text when there is none.
   */
  until: string
  busy: boolean
  change(wanted: QuietChange, done: string): void
}

/**
 * Shown only while device notifications are on, since the parent leaves it out when phone.off is
 * set. It has two faces: the running pause with a way out, or the choice of a new one.
 */
function Pause({ until, busy, change }: PauseProps) {
  // Resuming sends an empty until, and the answer with an empty until brings the choices back.
  if (until)
    return (
      <SettingRow
        wide
        icon={MoonStar}
        tinted
        title={`Paused until ${pauseEndText(until)}`}
        desc="Nothing rings until then. Security notices still come through."
      >
        <Button
          variant="outline"
          size="sm"
          disabled={busy}
          onClick={() => change({ until: '' }, 'Device notifications back on')}
        >
          Resume now
        </Button>
      </SettingRow>
    )
  // Each change is built on the click, not on the render. On a page left open past midnight, "Till
  // 9am" therefore counts from the day of the click. A week is 7 × 24 × 60 = 10,080 minutes.
  const pauses: [label: string, change: () => QuietChange][] = [
    ['1 hour', () => ({ minutes: 60 })],
    ['Till 9am', () => ({ until: tomorrowAtNine() })],
    ['1 week', () => ({ minutes: 10_080 })],
  ]
  return (
    <SettingRow wide icon={MoonStar} title="Pause for a while" desc="Quiet your devices, keep the bell.">
      {pauses.map(([label, wanted]) => (
        <Button
          key={label}
          variant="outline"
          size="sm"
          disabled={busy}
          onClick={() => change(wanted(), 'Paused')}
        >
          {label}
        </Button>
      ))}
    </SettingRow>
  )
}
