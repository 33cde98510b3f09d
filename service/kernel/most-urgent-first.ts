/** "…, most urgent first", "joruri gula age" */
export const MOST_URGENT_FIRST = new RegExp(
  '(?<!\\p{L})(?:the )?(?:most )?(?:urgent|important)(?: (?:ones?|things?))? first(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:joruri|জরুরি) ?(?:gul[ao]|ta|টা|গুল[োা])? (?:age|আগে)(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)
