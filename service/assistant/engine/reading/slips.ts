/** Whether a word is another with one letter left out, added, wrong or in its neighbour's place. */
export function isSlip(typed: string, word: string) {
  if (typed[0] !== word[0]) return false
  const [short, long] = typed.length < word.length ? [typed, word] : [word, typed]
  if (short !== long && short.length !== long.length) return withoutOne(long).includes(short)
  const wrong = [...word].flatMap((letter, place) => (letter === typed[place] ? [] : place))
  const [first = 0, second = 0] = wrong
  if (wrong.length === 1) return word.length > 6
  return (
    wrong.length === 2 &&
    second === first + 1 &&
    typed[first] === word[second] &&
    typed[second] === word[first]
  )
}

export const withoutOne = (word: string) =>
  Array.from(word, (_, place) => word.slice(0, place) + word.slice(place + 1))
