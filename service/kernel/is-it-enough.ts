/** "The salaries come to …", "is there so much in the bank?", "ব্যাংকে কি এত আছে?" */
export const IS_IT_ENOUGH = new RegExp(
  [
    '^(?:(?:and|so|ar|আর) )?(?:(?:(?:do|is|are) (?:we|there|that|it)(?: have)?(?: (?:so|that) much| enough)(?: (?:money|cash))?(?: (?:in|at) (?:the )?(?:bank|hand))?(?: (?:now|for (?:that|it|them|the salaries|salaries)))*',
    '|can we (?:pay|afford) (?:that|it|them|the salaries|everybody|everyone))',
    '|(?:(?:bank|account|hat|ব্যাংক|একাউন্ট|অ্যাকাউন্ট|হাত) ?(?:e|te|এ|ে|তে) )?(?:(?:amader|আমাদের) )?(?:(?:ki|কি) )?(?:eto|oto|এতো?|অতো?)(?: (?:taka|টাকা))?(?: (?:ki|কি))? (?:ach?h?e|ase|আছে)(?: (?:bank|ব্যাংক) ?(?:e|এ|ে))?(?: (?:to|naki|ki|তো|নাকি|কি))?',
    '|(?:(?:ete|eta diye|ei taka(?:y| te| diye)|এতে|এটা দিয়ে|এই টাকা(?:য়|তে| দিয়ে)) )(?:ki |কি )?(?:beton|বেতন) (?:hobe|dewa jabe|হবে|দেওয়া যাবে)(?: (?:ki|to|কি|তো))?)[^\\p{L}\\p{M}\\p{N}]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)
