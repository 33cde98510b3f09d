/*
 * Draws the card for putting the app on an iPhone's Home Screen. The device in hand picks at most
 * one body: the two Safari steps on an iPhone itself, a copy button on Android, or a QR code to
 * scan on a computer.
 */
import { Share, Smartphone, SquarePlus } from 'lucide-react'
import { CopyLinkButton, DeviceCard, QrBlock, Steps } from './device-card'
import type { DeviceCardProps } from './device-card-props'

export function IphoneCard({ here }: DeviceCardProps) {
  return (
    <DeviceCard
      icon={Smartphone}
      title="iPhone"
      line="Add VexoKX to your Home Screen"
      isHere={here === 'iphone'}
    >
      {here === 'iphone' && (
        <Steps>
          <li>
            Tap <Share aria-hidden="true" /> <b>Share</b> in Safari's toolbar.
          </li>
          <li>
            Choose <SquarePlus aria-hidden="true" /> <b>Add to Home Screen</b>, then Add.
          </li>
        </Steps>
      )}
      {here === 'android' && <CopyLinkButton kind="iphone" phone="an iPhone" />}
      {here === 'computer' && <QrBlock kind="iphone" label="Scan with your iPhone camera" />}
    </DeviceCard>
  )
}
