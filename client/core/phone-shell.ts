/** What the apps for Android and iPhone give the page they show. A browser has none of it. */
export interface PhoneShell {
  platform: 'android' | 'ios'
  appVersion(): Promise<string>
  device(): Promise<{ manufacturer: string; model: string }>
  push: PhonePush
  locator?: PhoneLocator
}

/** Reads the phone's position more exactly than the page can; fails with the code `DENIED` or `UNAVAILABLE`. */
export interface PhoneLocator {
  locate(options: { timeout: number }): Promise<PhonePosition>
  addListener(
    event: 'progress',
    hear: (reading: { acc: number }) => void,
  ): Promise<{ remove(): Promise<void> }>
}

interface PhonePosition {
  lat: number
  lng: number
  /** in metres */
  acc: number
  mock?: boolean
  simulated?: boolean
}

/** Messages to the phone: the shell receives and draws them, on channels that the phone's settings list. */
export interface PhonePush {
  createChannel(channel: PhoneChannel): Promise<void>
  onToken(hear: (token: string) => void): void
  /** somebody tapped a message */
  onTap(hear: (data: { link?: string }) => void): void
  getToken(): Promise<string>
  deleteToken(): Promise<void>
  checkPermission(): Promise<PhonePermission>
  requestPermission(): Promise<PhonePermission>
}

export type PhonePermission = 'granted' | 'denied' | 'prompt' | 'prompt-with-rationale'

/** Numbers are Android's. */
export interface PhoneChannel {
  id: string
  name: string
  description: string
  importance: 2 | 3 | 4
  visibility: 0
  sound?: 'default'
  vibration: boolean
  lights?: boolean
  lightColor?: string
}

declare global {
  interface Window {
    /** set by the apps before the page's own scripts run */
    vkxPhone?: PhoneShell
  }
}

export const phoneShell = () => window.vkxPhone
