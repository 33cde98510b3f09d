/** How the phone app reads the device's position; more exact and quicker than what its web view offers. */
export interface Locator {
  locate(options: { timeout: number }): Promise<LocatorReading>
  addListener(event: 'progress', hear: (reading: { acc: number }) => void): Promise<ListenerHandle>
}

interface LocatorReading {
  lat: number
  lng: number
  acc: number
  mock?: boolean
  simulated?: boolean
}

interface ListenerHandle {
  remove(): Promise<void>
}

interface PhoneShell {
  isNativePlatform(): boolean
  Plugins?: { Locator?: Locator }
}

/** None in a browser. */
export function nativeLocator() {
  const { Capacitor: shell } = globalThis as { Capacitor?: PhoneShell }
  return shell?.isNativePlatform() ? shell.Plugins?.Locator : undefined
}
