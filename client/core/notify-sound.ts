import { deviceStorage } from './device-storage'

const LAST_PLAYED = 'vkx-ding-at'
/** One sound for what arrives together, however many tabs hear of it. */
const SPACING = 2_500

let player: HTMLAudioElement | undefined

/** The chime of notifications and messages; on unless somebody switched it off on this device. */
export const isNotifySoundOn = () => deviceStorage.get('vkx-notify-sound') !== 'off'
export const setNotifySound = (on: boolean) => deviceStorage.set('vkx-notify-sound', on ? 'on' : 'off')

/** Forced, it plays whatever the setting, for somebody who wants to hear it. */
export function playDing(force = false) {
  if (!force) {
    const now = Date.now()
    const since = now - Number(deviceStorage.get(LAST_PLAYED))
    // a clock that was set back must not silence it
    if (!isNotifySoundOn() || (since >= 0 && since < SPACING)) return
    deviceStorage.set(LAST_PLAYED, String(now))
  }
  player ??= new Audio('/sounds/bloom.mp3')
  player.currentTime = 0
  player.volume = 0.7
  // browsers refuse until somebody has touched the page
  player.play().catch(() => {})
}
