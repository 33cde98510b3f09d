import type { DeviceKind } from '../../core/device'

export interface DeviceCardProps {
  /** the device the panel is open on */
  here: DeviceKind
  /** a download began, or it's installed */
  onDone(): void
}
