const isApple = /mac|iphone|ipad/i.test(navigator.platform)

export const MOD_KEY = isApple ? '⌘' : 'Ctrl'

/** How a key pressed together with Ctrl or Command is written. */
export const modKeyLabel = (key: string) => (isApple ? `⌘${key}` : `Ctrl+${key}`)
