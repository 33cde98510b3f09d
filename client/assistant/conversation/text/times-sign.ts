/** Whether an asterisk multiplies two numbers, as in "6 * 4" or "৳500*12"; all others are marks. */
export const isTimesSign = (text: string, place: number) =>
  /\p{Nd}[%)]? *$/u.test(text.slice(0, place)) && /^\* *\(?\p{Sc}?\p{Nd}/u.test(text.slice(place))
