/**
 * "Sumi is sick she needs to cover line two", as people dictate it: with the comma that they leave out, without which “she” could
 * only be Sumi.
 */
export function withPause(said: string) {
  const { told = '', duty } = RUNS_ON.exec(said)?.groups ?? {}
  return duty && IS_SO.test(told) && !GOES_ON.test(told)
    ? `${told.trimEnd()}, ${said.slice(told.length)}`
    : said
}

/** "If she is sick she should stay home" is one sentence. */
const JOINS =
  'if|whether|because|as|since|when|whenever|while|before|after|until|till|once|unless|though|although|where|what|which|who|whom|whose|how|why|that|than|so|to'
const RUNS_ON = new RegExp(
  `^(?<told>(?:that )?(?:(?!(?:${JOINS}|s?he) )[^\\s,;.:?!।]+ ){2,14}?)(?<duty>s?he (?:(?:has|needs) to|should|must|may|could|can)(?![\\p{L}'’]))`,
  'iu',
)
const IS_SO =
  /(?<!\p{L})(?:is|are|was|were|has|have|had|will|(?:is|are|was|has|did|does|ca|wo)n['’]?t|cannot|not|came|went|left|got|fell|comes|goes|leaves|starts|\p{L}{2,}ed)(?!\p{L})/iu
/** "… says she must go", "… is sure she can do it", "… told me she has to", "… has the list she must sign" */
const GOES_ON = new RegExp(
  [
    '(?<!\\p{L})(?:sa(?:ys?|id)|th(?:inks?|ought)|kn(?:ows?|ew)|hopes?|hoped|believes?|believed|feels?|felt|heard|forgot|means?|meant|decided|agreed|sure|happy|glad|afraid|sorry|certain|all|everything|anything|something|nothing',
    '|and|or|but|(?:told|reminded|informed|promised|showed|gave|asked) \\S+',
    '|(?<!(?:in|at|on|from) )(?:the|an?|my|our|her|his|their|this|these|those|any|every|some|no) (?:\\p{L}+ )?\\p{L}+) $',
  ].join(''),
  'iu',
)
