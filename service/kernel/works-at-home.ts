/**
 * "Kalke office theke na, basha theke kaj korbo", "I won't come in tomorrow, working from home": said of themselves, who take no leave
 * for it, and no question.
 */
export const worksAtHome = (text: string) => AT_HOME.test(text.normalize('NFKC'))

const SAID_OF_ASKER =
  "(?:sorry|sir|boss|hi|hey|apa|bhai|today|tomorrow|i|i['’](?:m|ll)|not|won['’]?t|can['’]?t|cannot|working|work|wfh)"
const AT_HOME = new RegExp(
  [
    '^(?!.*(?<![\\p{L}\\p{M}])(?:ki|koto|keno|jodi|ke|kivabe|কি|কত|কেন|যদি|কে|কীভাবে)(?![\\p{L}\\p{M}]))[^?]*(?<![\\p{L}\\p{M}])(?:ba(?:sh?a|ri)|ghor|home|বাসা|বাড়ি|ঘর)(?: ?(?:theke|থেকে)|te|y|য়|তে)(?: (?:boshe|বসে))? (?:kaj|office|কাজ|অফিস) (?:korbo?|korchh?i|korte chai|করবো?|করছি|করতে চাই)(?![\\p{L}\\p{M}])',
    `^(?=${SAID_OF_ASKER}(?!\\p{L}))(?!(?:can|who|i (?:want|need|would) to (?:know|tell))(?!\\p{L}))(?:[^?]*(?:[,;.] ?| and | but ))?(?:(?:today|tomorrow)[\\s,]+)?(?:i(?:['’]m| am|['’]ll(?: be)?| will(?: be)?)? )?(?:working from home|work from home|wfh)(?: [^?]*)?$`,
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)
