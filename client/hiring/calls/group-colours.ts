import { OTHER_COLOR } from '../../ui/charts/colors'

/** Group calls of a day are told apart by these, each with the text that reads well on it. */
const GROUP_COLOURS = {
  Blue: { background: '#2875D2', color: '#fff' },
  Green: { background: '#1BAF7A', color: '#111' },
  Orange: { background: '#EB6834', color: '#111' },
  Purple: { background: '#7238DA', color: '#fff' },
  Red: { background: '#E34948', color: '#111' },
  Teal: { background: '#0E9AA7', color: '#111' },
  Gold: { background: '#C98500', color: '#111' },
  Pink: { background: '#E87BA4', color: '#111' },
}
export const GROUP_NAMES = Object.keys(GROUP_COLOURS)

export const groupLook = (groupName: string) =>
  Object.entries(GROUP_COLOURS).find(([name]) => name === colourIn(groupName))?.[1] ?? {
    background: OTHER_COLOR,
    color: '#111',
  }

/** The first colour that no call of the day goes by. */
export const freeGroup = (taken: { groupName: string }[]) =>
  GROUP_NAMES.find(name => !taken.some(({ groupName }) => colourIn(groupName) === name)) ?? 'Blue'

/** "green team" goes by Green. */
function colourIn(groupName: string) {
  const [first = ''] = groupName.trim().split(' ')
  return GROUP_NAMES.find(name => name.toLowerCase() === first.toLowerCase())
}
