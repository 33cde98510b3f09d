const AND = '(?:and|nd?|plus|or|ar|r|o|ba|ebong|othoba|আর|র|ও|বা|এবং|অথবা)'

/** How people join two names, whatever they name: "rent and salaries", "betan ar bhara", "rent, power" */
export const JOINS_NAMES = `(?:,\\s*(?:${AND}\\s+)?|\\s+(?:${AND}|[&+])\\s+)`.normalize('NFKC')

/** "Rent, electricity, and transport" are three. */
export const eachNamed = (named: string) =>
  named
    .split(new RegExp(`\\s*(?:,|&|\\+|(?<!\\S)${AND}(?!\\S))\\s*`.normalize('NFKC'), 'iu'))
    .filter(part => part.trim())

/** Each that is named, with those of a list; "Nordic Knit pay" goes on behind the name. */
export const eachCalled = <One>(named: string, called: (name: string) => One[]) =>
  eachNamed(named).map(name => {
    const words = name.replace(/^(?:the|our) /i, '').split(' ')
    const found = words.map((_, less) => called(words.slice(0, words.length - less).join(' ')))
    return { name, found: found.find(({ length }) => length) ?? [] }
  })
