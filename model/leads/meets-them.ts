/** "And when am I meeting him?", "unar sathe kobe meeting", after somebody was told who may be a lead */
export const MEETS_THEM = new RegExp(
  `^(?:(?:and|so|ar|আর)[\\s,]+)*(?:${[
    '(?:when|what time|which day) (?:am i|are we|do i|do we|will i|will we) (?:next )?(?:meet(?:ing)?|see(?:ing)?)(?: with)? (?:him|her|them)',
    "(?:when|what time|which day)(?:['’]?s| is) (?:my|our|the) (?:next )?(?:meeting|demo) with (?:him|her|them)",
    '(?:tar|or|[uo]nar|তার|ওর|তাঁর|[উও]নার) (?:sh?athe|sh?onge|সাথে|সঙ্গে) (?:amar |আমার )?(?:(?:kobe|kokhon|কবে|কখন) (?:amar |আমার )?(?:meeting|dekha|মিটিং|দেখা)|(?:meeting|dekha|মিটিং|দেখা) ?(?:ta |টা )?(?:kobe|kokhon|কবে|কখন))(?: (?:hobe|ache|ase|jeno|হবে|আছে|যেন))*',
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)
