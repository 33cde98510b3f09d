/*
 * Implements PhoneShell on top of Capacitor's plugins, so that the rest of the client needs to
 * know none of them. Most methods turn a plugin's answer into a plain value, or a listener's event
 * into a single argument. Calls whose failure nobody needs to hear of go through quietly; the
 * others hand their rejection to the caller. The tables and functions at the end are read when a
 * method is called, after the module has loaded.
 */
import { App } from '@capacitor/app'
import { Browser } from '@capacitor/browser'
import { Capacitor, registerPlugin, SystemBars, SystemBarsStyle } from '@capacitor/core'
import { Device } from '@capacitor/device'
import { Directory, Filesystem } from '@capacitor/filesystem'
import { Haptics, ImpactStyle, NotificationType } from '@capacitor/haptics'
import { Share } from '@capacitor/share'
import { SplashScreen } from '@capacitor/splash-screen'
import type { Feedback } from '../haptics'
import type {
  Biometry,
  PhoneLocator,
  PhonePermission,
  PhonePush,
  PhoneShell,
  PhoneSpeech,
} from './phone-shell'

/**
 * The names must be those under which the native side registers its plugins; a call to one that
 * the app lacks rejects, it doesn't fail here.
 */
const StatusBar = registerPlugin<{ setStyle(to: { style: SystemBarsStyle }): Promise<void> }>('StatusBar')
const Keyboard = registerPlugin<KeyboardPlugin>('Keyboard')
const Installer = registerPlugin<{ source(): Promise<{ installer: string }> }>('Installer')
const Biometrics = registerPlugin<BiometricsPlugin>('BiometricAuthNative')
const Messaging = registerPlugin<MessagingPlugin>('FirebaseMessaging')

/** The phone apps, made with Capacitor: only they load this file. */
export const capacitorShell: PhoneShell = {
  platform: Capacitor.getPlatform() as PhoneShell['platform'],
  appVersion: async () => (await App.getInfo()).version,
  // Capacitor gives the build as text, so "120" becomes 120.
  appBuild: async () => Number((await App.getInfo()).build),
  installer: async () => (await Installer.source()).installer,
  device: () => Device.getInfo(),

  // Undefined when the app wasn't started by a link.
  launchLink: async () => (await App.getLaunchUrl())?.url,
  // There is no way to stop listening here or in onBack, so a second call adds a second listener.
  onLink: hear => quietly(App.addListener('appUrlOpen', ({ url }) => hear(url))),
  onBack: hear => quietly(App.addListener('backButton', ({ canGoBack }) => hear(canGoBack))),
  onActive(hear) {
    // The listener's handle comes as a promise. Removal is chained to it, so stopping works even
    // when asked for before the listener is in place.
    const listening = App.addListener('appStateChange', ({ isActive }) => hear(isActive))
    quietly(listening)
    return () => quietly(listening.then(listener => listener.remove()))
  },
  onKeyboard(hear) {
    // Two events make one signal of true or false, so two handles must be removed as well.
    const listening = [
      Keyboard.addListener('keyboardWillShow', () => hear(true)),
      Keyboard.addListener('keyboardWillHide', () => hear(false)),
    ]
    for (const each of listening) quietly(each)
    return () => {
      for (const each of listening) quietly(each.then(listener => listener.remove()))
    }
  },
  exit: () => quietly(App.exitApp()),

  openPage: (url, presentationStyle) => Browser.open({ url, presentationStyle }),
  shareFile,
  styleBars(isDark) {
    const style = isDark ? SystemBarsStyle.Dark : SystemBarsStyle.Light
    // Each bar is styled on its own, so a phone that refuses one still gets the other. Dark stands
    // for a dark background with light content.
    for (const bars of [StatusBar, SystemBars]) quietly(bars.setStyle({ style }))
  },
  hideSplash: () => quietly(SplashScreen.hide({ fadeOutDuration: 250 })),
  feel: kind => quietly(FEELINGS[kind]()),

  lock: {
    async check() {
      const { isAvailable, deviceIsSecure, biometryType } = await Biometrics.checkBiometry()
      // The plugin's number is a position in BIOMETRY: 3 gives `fingerprint`, and a number past
      // the end, such as 9, gives `none`.
      return { isAvailable, deviceIsSecure, kind: BIOMETRY[biometryType] ?? 'none' }
    },
    // Resolves without a value once the person is recognised, and rejects otherwise, so callers
    // must await it and take a rejection as not unlocked. The phone's own code or pattern counts
    // too.
    authenticate: ({ title, reason, cancel }) =>
      Biometrics.internalAuthenticate({
        reason,
        cancelTitle: cancel,
        allowDeviceCredential: true,
        androidTitle: title,
        androidSubtitle: reason,
        androidConfirmationRequired: false,
      }),
  },

  push: {
    createChannel: channel => Messaging.createChannel(channel),
    onToken: hear => quietly(Messaging.addListener('tokenReceived', ({ token }) => hear(token))),
    // A message without data still counts as a tap, with an empty object, so hearers can take
    // `link` out of it unchecked.
    onTap: hear =>
      quietly(
        Messaging.addListener('notificationActionPerformed', ({ notification }) =>
          hear(notification.data ?? {}),
        ),
      ),
    // The plugin wraps its answers in objects; this and the two permission methods unwrap them and
    // let failures through.
    getToken: async () => (await Messaging.getToken()).token,
    deleteToken: () => Messaging.deleteToken(),
    checkPermission: async () => (await Messaging.checkPermissions()).receive,
    requestPermission: async () => (await Messaging.requestPermissions()).receive,
  },
  locator: registerPlugin<PhoneLocator>('Locator'),
  speech: registerPlugin<PhoneSpeech>('SpeechRecognition'),
}

/**
 * The share sheet takes files, not contents, so the data is first written to the cache directory
 * under its title. No encoding is given, so the plugin expects base64. A failed write rejects, as
 * only the sharing has a catch. It has to be a function declaration, since capacitorShell takes it
 * while the module is still loading.
 */
async function shareFile(title: string, data: string) {
  const { uri } = await Filesystem.writeFile({ path: title, data, directory: Directory.Cache })
  await Share.share({ title, files: [uri], dialogTitle: 'Save or share' }).catch((error: Error) => {
    // somebody who changed their mind is no failure
    if (!/cancel/i.test(error.message)) throw error
  })
}

/**
 * Functions rather than promises, or all five would play as the module loads.
 */
const FEELINGS: Record<Feedback, () => Promise<void>> = {
  tap: () => Haptics.impact({ style: ImpactStyle.Light }),
  // A change is only felt within a selection that has been started.
  select: () => Haptics.selectionStart().then(() => Haptics.selectionChanged()),
  success: () => Haptics.notification({ type: NotificationType.Success }),
  warn: () => Haptics.notification({ type: NotificationType.Warning }),
  fail: () => Haptics.notification({ type: NotificationType.Error }),
}

/** For what a phone may lack, or refuse, without anybody missing it. */
function quietly(done: Promise<unknown>) {
  // Nothing is returned, so callers can't wait for the end; without the catch, each refusal would
  // surface as an unhandled rejection.
  done.catch(() => {})
}

/** By the numbers that the plugin answers with. */
const BIOMETRY: Biometry[] = ['none', 'touchId', 'faceId', 'fingerprint', 'face', 'iris']

/**
 * Declares only the two events used here, which carry no data.
 */
interface KeyboardPlugin {
  addListener(
    event: 'keyboardWillShow' | 'keyboardWillHide',
    hear: () => void,
  ): Promise<{ remove(): Promise<void> }>
}

/**
 * `biometryType` is the raw number; check turns it into a name before anybody else sees it.
 */
interface BiometricsPlugin {
  checkBiometry(): Promise<{ isAvailable: boolean; deviceIsSecure: boolean; biometryType: number }>
  internalAuthenticate(options: {
    reason: string
    cancelTitle: string
    allowDeviceCredential: boolean
    androidTitle: string
    androidSubtitle: string
    androidConfirmationRequired: boolean
  }): Promise<void>
}

/**
 * The two picked methods have the same shape as in PhonePush and are passed straight on; the rest
 * differ by their wrapping objects.
 */
interface MessagingPlugin extends Pick<PhonePush, 'createChannel' | 'deleteToken'> {
  getToken(): Promise<{ token: string }>
  checkPermissions(): Promise<{ receive: PhonePermission }>
  requestPermissions(): Promise<{ receive: PhonePermission }>
  addListener(event: 'tokenReceived', hear: (event: { token: string }) => void): Promise<unknown>
  addListener(
    event: 'notificationActionPerformed',
    hear: (event: { notification: { data?: { link?: string } } }) => void,
  ): Promise<unknown>
}
