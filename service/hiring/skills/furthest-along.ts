/** Who came furthest on the way to being hired */
export const FURTHEST = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:(?:furthe?st|farthest|most advanced)(?: along| ahead| in the process)?|closest to (?:being hired|an offer)|sh?obch[ea]y?e (?:besh?i )?(?:agaise|egiye|dur(?:e)?)|সবচেয়ে (?:বেশি )?(?:এগিয়ে|আগাইছে|দূরে))(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)
