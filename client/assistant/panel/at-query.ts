/** What stands after an @ at the end of a draft; nothing where none was typed, or only inside a word. */
export const atQuery = (draft: string) => /(?:^|\s)@([^\s@]{0,40})$/.exec(draft)?.[1]
