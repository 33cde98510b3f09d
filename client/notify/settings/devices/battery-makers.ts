/**
 * Finds the battery instructions for a phone by matching its maker and model against a small table
 * of brands, each with two steps to follow.
 */
interface BatteryMaker {
  name: string
  phones: RegExp
  steps: [string, string]
}

/** Phones that hold apps back to save battery, and what lets VexoKX through. */
const MAKERS: BatteryMaker[] = [
  {
    name: 'Xiaomi',
    phones: /xiaomi|redmi|poco/i,
    steps: [
      'Settings › Apps › Manage apps › VexoKX: turn on Autostart.',
      'On the same page, Battery saver: No restrictions.',
    ],
  },
  {
    name: 'Oppo',
    phones: /oppo|realme|oneplus/i,
    steps: [
      'Settings › Apps › App management › VexoKX › Battery usage.',
      'Turn on Allow auto launch and Allow background activity.',
    ],
  },
  {
    name: 'Vivo',
    phones: /vivo|iqoo/i,
    steps: [
      'Settings › Battery › Background power consumption › VexoKX: Allow.',
      'Settings › Apps › Autostart: turn on VexoKX.',
    ],
  },
  {
    name: 'Tecno',
    phones: /tecno|infinix|itel|transsion/i,
    steps: [
      'Settings › Apps › VexoKX › Battery: No restrictions.',
      'Phone Master › App launch (auto-start): turn on VexoKX.',
    ],
  },
]

/**
 * Maker and model are tested as one text, so a brand named in just one of them is found: a model
 * with "Redmi" in it gives Xiaomi. The first match wins, and other phones give undefined.
 */
export const batteryMaker = (manufacturer: string, model: string) =>
  MAKERS.find(({ phones }) => phones.test(`${manufacturer} ${model}`))
