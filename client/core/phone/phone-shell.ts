import type { Feedback } from '../haptics'

/** What the apps for Android and iPhone give the page they show. A browser has none of it. */
export interface PhoneShell {
  platform: 'android' | 'ios'
  appVersion(): Promise<string>
  appBuild(): Promise<number>
  /** the app that installed this one, by its package name */
  installer(): Promise<string>
  device(): Promise<{ manufacturer: string; model: string }>

  /** the link that started the app */
  launchLink(): Promise<string | undefined>
  /** a link that the phone gives to the running app */
  onLink(hear: (link: string) => void): void
  /** the phone's own Back */
  onBack(hear: (canGoBack: boolean) => void): void
  /** the app comes to the front, or leaves it */
  onActive(hear: (isActive: boolean) => void): () => void
  /** the on-screen keyboard comes, or goes */
  onKeyboard(hear: (isOpen: boolean) => void): () => void
  exit(): void

  /** shows a page over the app, which goes on below */
  openPage(link: string, style?: 'popover'): Promise<void>
  /** offers a file to whatever on the phone can take it */
  shareFile(name: string, b64: string): Promise<void>
  styleBars(isDark: boolean): void
  hideSplash(): void
  feel(kind: Feedback): void

  lock: PhoneLock
  push: PhonePush
  locator?: PhoneLocator
  speech?: PhoneSpeech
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

/** Writes down what somebody says. */
export interface PhoneSpeech {
  available(): Promise<{ available: boolean }>
  checkPermissions(): Promise<{ speechRecognition: PhonePermission }>
  requestPermissions(): Promise<{ speechRecognition: PhonePermission }>
  /** settles once it listens */
  start(options: {
    language: string
    partialResults: boolean
    popup: boolean
    maxResults: number
    addPunctuation: boolean
  }): Promise<unknown>
  /** lets it finish the last words */
  stop(): Promise<void>
  forceStop(): Promise<void>
  addListener<Name extends keyof SpeechEvents>(
    event: Name,
    hear: (event: SpeechEvents[Name]) => void,
  ): Promise<{ remove(): Promise<void> }>
}

/** Phones name some of it differently. */
interface SpeechEvents {
  /** all that was said so far, in one text or with the latest words apart */
  partialResults: { accumulatedText?: string; accumulated?: string; matches?: string[] }
  listeningState: {
    state?: 'started' | 'stopped'
    status?: 'started' | 'stopped'
    /** why it stopped */
    reason?: string
    errorCode?: string
  }
  error: { code?: string }
}

/** How the phone knows its owner. */
interface PhoneLock {
  check(): Promise<{ isAvailable: boolean; deviceIsSecure: boolean; kind: Biometry }>
  /** rejects unless the owner shows themselves */
  authenticate(asking: { title: string; reason: string; cancel: string }): Promise<void>
}

export type Biometry = 'none' | 'touchId' | 'faceId' | 'fingerprint' | 'face' | 'iris'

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
    /** set before anything is drawn */
    vkxPhone?: PhoneShell
  }
}

export const phoneShell = () => window.vkxPhone
