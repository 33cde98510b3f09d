import { writtenSo } from './written-so'

/** Whether a text asks how something is done, who may do it, or whether they should: then they want to know, and nothing to be done. */
export function wayAsked(text: string): 'how' | 'who' | 'may' | 'should' | undefined {
  if (ORDERS.test(text) || text.length > LONG) return undefined
  if (HOW.test(text)) return 'how'
  if (SHOULD.test(text)) return 'should'
  if (!MAY.test(text) || ORDERED_FIRST.test(text)) return undefined
  return OF_ONESELF.test(text) ? 'may' : 'who'
}

const BEGIN =
  '(?:^|[,.;!?।] ?)(?:(?:and|so|but|then|ok|okay|hi|hello|hey|vexo|please|pls|sorry|ar|tahole|আর|তাহলে)[, ]+)*'
const SOMEBODY = "(?!you |u )[\\p{L}\\p{M}.'’]+"

const HOW = writtenSo(
  `${BEGIN}(?:how (?:do|does|can|could|should|shall|would|to|will)(?! (?:you|u) (?:feel|know))(?!\\p{L})|what(?:['’]?s| is) the way to )|what (?:do|should|can|must) i do(?!\\p{L})`,
  '|(?<![\\p{L}\\p{M}])(?:ki ?[vb]h?a?b[aeh]*|kemne|kamne|kemon kore|kmne|ki kor(?:bo|mu)|কীভাবে|কিভাবে|কি ভাবে|কেমনে|কেমন করে|ক[িী] করব)(?![\\p{L}\\p{M}])',
)

const SHOULD = writtenSo(
  `${BEGIN}(?:(?:should|shall|must) (?:i|we)|(?:do|did) (?:i|we) (?:have|need) to|is it (?:better|good|right|necessary) (?:to|if))(?!\\p{L})`,
  '|(?<![\\p{L}\\p{M}])(?:uchit|উচিত)(?![\\p{L}\\p{M}])',
  '|(?:approve|accept|onumodon|reject|অনুমোদন|অ্যাপ্রুভ|মঞ্জুর) (?:korbo|করবো?)(?: (?:naki|ki|নাকি|কি)|\\s*[?？])',
)

/** "Can you …" is a wish. */
const MAY = writtenSo(
  `${BEGIN}(?:`,
  `(?:can|could|may|might) ${SOMEBODY}`,
  `|(?:am|are|is) ${SOMEBODY}(?: [\\p{L}.'’]+)? (?:also )?(?:allowed|able|permitted|free) to`,
  '|(?:do|does) .{1,40} (?:have the right|have permission|get) to',
  '|is it (?:ok|okay|fine|allowed|possible|alright)',
  '|who(?: all| else)? (?:can|may|could|(?:is|are) (?:allowed|able)|has the right|changes|corrects|adds|removes|posts|issues)',
  ')(?!\\p{L})',
  '|(?<![\\p{L}\\p{M}])(?:[a-z]+te (?:ki )?par(?:i|bo|bo ki|e|en|be)|[\\p{L}\\p{M}]+তে (?:কি )?পার(?:ি|ব|বো|ে|েন|বে))(?![\\p{L}\\p{M}])',
)
/** "Can Nusrat change it?" asks who does. */
const OF_ONESELF = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:i|we|ami|amra|[a-z]+te (?:ki )?par(?:i|bo)|আমি|আমরা|[\\p{L}\\p{M}]+তে (?:কি )?পার(?:ি|ব|বো))(?![\\p{L}\\p{M}])',
)
/** "Ask Nusrat how I correct it" is hers to read. */
const ORDERS = writtenSo(
  '^(?:(?:please|pls|plz|hi|hey|vexo)[, ]+)*(?:tell|ask|message|msg|text|inform|remind|write|post|send|add|create|draft|search|find)(?!\\p{L})',
  '|(?:ke|k|re|কে|রে) (?:bolo|bolen|bolun|janao|janan|jig\\S*|likho|বলো|বলেন|বলুন|জানাও|জানান|জিজ্ঞ\\S*|লিখো)(?![\\p{L}\\p{M}])',
)
/** "Babul er chuti reject koro, 4 tarikh nite parbe": what he may do instead is no question. */
const ORDERED_FIRST = writtenSo(
  '^[^,;।?？]{4,80} (?:kor(?:o|en|un)|করো|করেন|করুন|(?:kore|করে) (?:dao|den|din|দাও|দেন|দিন))\\s*[,;.।][^?？]*$',
)
const LONG = 200
