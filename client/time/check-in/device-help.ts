/**
 * Picks the steps for turning location on by testing the user agent against a list of patterns,
 * where the first match wins. The phones must stay above the computers: an iPad's description may
 * hold "like Mac OS X" and would otherwise get the Mac's steps. A description that fits no
 * pattern, such as that of a Linux desktop, gets general steps, so callers have a title and steps
 * in every case.
 */
interface DeviceHelp {
  title: string
  /**
   * The dialog uses each text as its React key, so no step may appear twice for one device.
   */
  steps: string[]
}

/**
 * Shared by the Mac, the Windows and the general steps.
 */
const ALLOW_IN_BROWSER = 'In the browser, click the icon left of the address and set Location to Allow.'

/** The first that fits the browser's own description counts: phones also name the systems they descend from. */
const HELP: [RegExp, DeviceHelp][] = [
  [
    /android/i,
    {
      title: 'On this Android phone',
      steps: [
        'Swipe down from the top and turn on Location.',
        'Open Settings › Apps › VexoKX (or your browser) › Permissions › Location, and pick Allow.',
        'Turn on Use precise location.',
      ],
    },
  ],
  [
    /iphone|ipad|ipod/i,
    {
      title: 'On this iPhone',
      steps: [
        'Open Settings › Privacy & Security › Location Services, and turn it on.',
        'Scroll to Safari Websites (or VexoKX), pick While Using the App, and turn on Precise Location.',
      ],
    },
  ],
  [
    /macintosh|mac os/i,
    {
      title: 'On this Mac',
      steps: [
        "Turn on Wi-Fi (even if you're on a cable: the Mac finds itself from nearby Wi-Fi).",
        'Open System Settings › Privacy & Security › Location Services, turn it on, and turn on your browser in the list.',
        ALLOW_IN_BROWSER,
      ],
    },
  ],
  [
    /windows/i,
    {
      title: 'On this Windows computer',
      steps: [
        'Turn on Wi-Fi (the computer finds itself from nearby Wi-Fi).',
        'Open Settings › Privacy & security › Location, turn on Location services and Let desktop apps access your location.',
        ALLOW_IN_BROWSER,
      ],
    },
  ],
]

/** How to turn location on, on the device in hand. */
export const deviceHelp = (userAgent = navigator.userAgent): DeviceHelp =>
  HELP.find(([mark]) => mark.test(userAgent))?.[1] ?? {
    title: 'On this device',
    steps: ['Turn on location (and Wi-Fi on a computer).', ALLOW_IN_BROWSER],
  }
