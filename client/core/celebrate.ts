import { type Celebration, raise } from './app-events'
import { deviceStorage } from './device-storage'

export const celebrate = (celebration: Celebration) => raise('vkx:celebrate', celebration)

/** The chime of a celebration; on unless somebody switched it off on this device. */
export const isSoundOn = () => deviceStorage.get('vkx-sound') !== 'off'
export const setSoundOn = (on: boolean) => deviceStorage.set('vkx-sound', on ? 'on' : 'off')
