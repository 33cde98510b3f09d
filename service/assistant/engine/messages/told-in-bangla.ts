import { asRequestInBangla } from '../../../../model/chat/request-in-bangla'
import { CALLED } from '../reading/ke-bolo'
import { writtenSo } from '../reading/written-so'

/** "Sumi ke ekta msg den je …", "ekta message den sumi ke", "সুমিকে একটা মেসেজ দাও …": as in “Sumi ke bolo …” */
export const writtenInBangla = (text: string) =>
  text
    .replace(LET_KNOW, '$1ke janan')
    .replace(LET_KNOW_IN_BANGLA, '$1কে জানান')
    .replace(FOR_ME, '')
    .replace(AND_TEAM, '$1$2 apnar team shoho ')
    .replace(AND_TEAM_IN_BANGLA, '$1$2 আপনার টিমসহ ')
    .replace(AND_TOLD, '$1$2')
    .replace(WANTS_TO_SIT, '$1meeting dao ')
    .replace(LETTER_FIRST, '$2 ke $1')
    .replace(LETTER_FIRST_IN_BANGLA, '$2 কে $1')
    .replace(REMINDER, 'mone koriye dao ')
    .replace(REMINDER_IN_BANGLA, ' মনে করিয়ে দাও ')
    .replaceAll(LETTERS, 'bolo')
    .replaceAll(LETTERS_IN_BANGLA, ' বলো')

/**
 * "সুমিকে জানাবেন …", "sumi ke msg den", "notice den …": in whatever words somebody orders it, it is as in “Sumi ke bolo …” and “sobaike
 * bolo …”, so that the order is no part of what others read.
 */
export const toldInBangla = (text: string) =>
  text
    .replace(ALL_REMINDED, '$1 bolo ')
    .replace(ALL_OF_THEM, '')
    .replace(NOTICE_FOR_ALONE, 'write a notice')
    .replace(NOTICE_FOR, (_, whom: string) =>
      /[a-z]$/i.test(whom) ? `${whom} er sobaike ` : `${whom} এর সবাইকে `,
    )
    .replace(SAID_FIRST, '$1 bolo $2, ')
    .replace(SAID_FIRST_IN_BANGLA, '$1 বলো $2, ')
    .replace(ORDERED_LAST, '$1 bolo$<also> $2$<why>')
    .replace(ORDERED_LAST_IN_BANGLA, '$1 বলো$<also> $2$<why>')
    .replace(TOLD_FIRST, '$1 ke bolo ')
    .replace(TOLD_FIRST_IN_BANGLA, '$1 কে বলো ')
    .replace(NOTICE_ABOUT, 'write a notice about $1')
    .replace(NOTICE_TO, '$1 bolo')
    .replace(NOTICE_FIRST, 'sobaike bolo')
    .replace(NOTICE_TO_SOME, '$1 janao')
    .replace(SAID_AT_HOME, '$1 ke bolo ')
    .replace(SAID_AT_HOME_IN_BANGLA, '$1 কে বলো ')
    .replaceAll(ORDERED, 'bolo')
    .replaceAll(ORDERED_IN_BANGLA, ' বলো')
    .replace(NOT_TO_DO, not => asRequestInBangla(not))

/** "Sobaike mone koriye dao kal bondho" */
const ALL_REMINDED = writtenSo(
  '^(sh?obai ?ke|সবাই ?কে) (?:mone kor|মনে কর)\\S* (?:d|দ)\\S+ (?:(?:je|যে) )?(?=\\S+ \\S)',
)

/** Of "Hasina ke bolo na ashte", “bolo na” would forbid to tell her. */
const NOT_TO_DO = writtenSo('(?<![\\p{L}\\p{M}])(?:bolo|বলো) (?:na|না) [\\p{L}\\p{M}]+(?:te|তে)(?=[\\s.!।]*$)')

const A = '(?:(?:ekta|akta|ekti|ektu|choto|একটা|একটি|একটু|ছোট) )*'
const GIVE = 'd(?:ao|aw|en|in|io|eo|iy?en|iben|eben)'
const GIVE_IN_BANGLA = 'দ(?:াও|িন|েন|িও|িয়েন|িবেন|েবেন)'
const WRITE = `(?:${GIVE}|path(?:ao?|aw|an|aiyen|aben|ay?en)|kor(?:o|en|un|ben|iyen)|l[ei]kh(?:o|en|un))`
const WRITE_IN_BANGLA = `(?:${GIVE_IN_BANGLA}|পাঠা(?:ও|ন|বেন)|কর(?:ো|েন|ুন|বেন)|ল[েি]খ(?:ো|েন|ুন))`
/** "Pathaben na" forbids it. */
const END = '(?! n(?:a|i|ai|ei)\\b)(?! ন(?:া|ি|াই|েই)(?![\\p{L}\\p{M}]))(?![\\p{L}\\p{M}])'
/** "Nusrat apare janay diyen", "নুসরাত আপারে জানায় দেন": as people say “… ke janan”, of what was just told or done */
const LET_KNOW = writtenSo(
  `^((?:\\p{L}+ ){0,3}?\\p{L}+? ?)(?:ke|re) (?:ektu )?jan(?:i?ye|a?iya|aya|aye?|ai) ${GIVE}[\\s.!]*$`,
)
const LET_KNOW_IN_BANGLA = writtenSo(
  `^((?:[\\p{L}\\p{M}]+ ){0,3}?[\\p{L}\\p{M}]+? ?)(?:কে|রে) (?:একটু )?জান(?:িয়ে|ায়ে?|াই|াইয়া) ${GIVE_IN_BANGLA}[\\s.!।]*$`,
)
const LETTER = `${A}(?:m[ae]ss?[ae]ge?|msg|sms|text|reply|uttor) (?:(?:kore|likhe|diye|path\\w+e) )?${WRITE}${END}`
const LETTER_IN_BANGLA = `${A}(?:মেসেজ|ম্যাসেজ|মেসেস|এসএমএস|রিপ্লাই|উত্তর) (?:(?:করে|লিখে|দিয়ে|পাঠিয়ে) )?${WRITE_IN_BANGLA}${END}`
const TELL = `${A}(?:bol(?:o|en|un|ben|io|iy?en)|jana(?:o|n|ben|iben|i?yen|io)|l[ei]kh(?:o|en|un|ben)|koi(?:yen|ben|y?o)|(?:bole|likhe|koiya|jan(?:a?[iy]ya|ai?|i?ye?|aye?)) ${GIVE}|jig+(?:[ea]sh?a? kor(?:o|en|un)|a(?:o|n|io|iyen)))${END}`
const TELL_IN_BANGLA = `${A}(?:বল(?:ো|েন|ুন|বেন|িও|িয়েন)|জানা(?:ও|ন|বেন|ইবেন|য়েন|ইয়েন|ইও)|ল[েি]খ(?:ো|েন|ুন|বেন)|কই(?:য়েন|ও)|(?:বলে|লিখে|কইয়া|জানিয়ে|জানা(?:য়ে?|ইয়া)) ${GIVE_IN_BANGLA}|জিজ্ঞ(?:েস|াসা) কর(?:ো|ুন|েন)|জিগা(?:ও|ন|ইও|ইয়েন))${END}`

/** "Moriom ke sorry bolo, shokale bokchilam": both are for her. */
const SAID_FIRST = writtenSo(
  `^((?!ama)(?:\\p{L}+ ){1,4}?ke|(?!ama)\\p{L}+ke) (sorry|thanks|thank you|dhonnobad) (?:${TELL}|${GIVE}), ?(?=\\S)`,
)
const SAID_FIRST_IN_BANGLA = writtenSo(
  `^((?!আমা)(?:[\\p{L}\\p{M}]+ ){0,3}?[\\p{L}\\p{M}]+ ?কে) (সরি|স্যরি|দুঃখিত|থ্যাংকস|ধন্যবাদ) (?:${TELL_IN_BANGLA}|${GIVE_IN_BANGLA}), ?(?=\\S)`,
)
/** "Ayesha ke ekta reminder den je …"; those who were listed get one each */
const TO_THOSE = '(?<!(?:[ot]a?der|sh?obai|ওদের|তাদের|সবাই) ?(?:ke|কে) ?)'
const REMINDER = writtenSo(`(?<=\\p{L} ?(?:ke|k|re) )${TO_THOSE}${A}reminder ${WRITE}(?: je)? (?=\\S+ \\S)`)
const REMINDER_IN_BANGLA = writtenSo(
  `(?<=[\\p{L}\\p{M}] ?(?:কে|রে))${TO_THOSE} ${A}রিমাইন্ডার ${WRITE_IN_BANGLA}(?: যে)? (?=\\S+ \\S)`,
)
/** "Sumi ke 7 ta porjonto thakte bolo, shipment ache": nobody else is told anything there */
const WHY = '[,;।] (?![^?]*(?:ke|কে|re|রে) )[^?:]{3,160}?'
/** "Rakib ke vessel er kaj ta taratari korte bolo" */
const ORDERED_LAST = writtenSo(
  `^(?!ama)(\\p{L}+(?: \\p{L}+)?? ?ke) ([^,;:?]{3,120}?te) ${TELL}(?<also> amake| amar kac?h?e| aa?j(?:ke)?| ekhoni?)?(?<why>${WHY})?[\\s.!।]*$`,
)
const ORDERED_LAST_IN_BANGLA = writtenSo(
  `^(?!আমা)([\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?? ?কে) ([^,;:?]{3,120}?তে) ${TELL_IN_BANGLA}(?<also> আমাকে| আমার কাছে| আজ(?:কে)?| এখনই?)?(?<why>${WHY})?[\\s.!।]*$`,
)

/** "Ke bolben?" asks who. */
const ORDERED = everywhere(`(?<=\\p{L} ?(?:ke|k|re) )(?:${LETTER}|${TELL}(?= ))`)
const ORDERED_IN_BANGLA = everywhere(
  `(?<=[\\p{L}\\p{M}] ?(?:কে|রে|ke)) (?:${LETTER_IN_BANGLA}|${TELL_IN_BANGLA}(?= ))`,
)
/** “Rubel ke msg den” alone doesn't pass on what was told last. */
const LETTERS = everywhere(`(?<=\\p{L} ?(?:ke|k|re) )${LETTER}(?= )`)
const LETTERS_IN_BANGLA = everywhere(`(?<=[\\p{L}\\p{M}] ?(?:কে|রে|ke)) ${LETTER_IN_BANGLA}(?= )`)
/** "Rubel er sathe robibar 3 tay boshte chai, plan niye"; whoever wants to be reminded of it asks for no meeting yet */
const WANTS_TO_SIT = writtenSo(
  '^(?![^,;।?]{0,40}(?:mone kor|মনে কর))([^,;।?]{3,60} (?:sh?athe|sh?onge|সাথে|সঙ্গে) [^,;।?]{0,40}?)(?:bosh?te|বসতে) (?:chai|hobe|lagbe|চাই|হবে|লাগবে)(?: (?=\\S)|[\\s.!।]*$)',
)
/** "Babul ke jiggesh koro keno deri korse, ar bolo kal time e ashte": both are for him */
const AND_TOLD = writtenSo(
  '^([\\p{L}\\p{M}]{2,30}(?: [\\p{L}\\p{M}]{2,30})? ?(?:ke|কে) (?:bol|jana|jig|বল|জানা|জিগ|জিজ্ঞ)[^:]{3,300}?)([,;।]? (?:ar|আর) )(?:bol(?:o|en|un)|বল(?:ো|েন|ুন)) (?:je |যে )?(?=\\S+ \\S)',
)
/** "Amar hoye Fahim ke bolo …" */
const FOR_ME = writtenSo('^(?:amar|আমার) (?:hoye|pokkho theke|হয়ে|পক্ষ থেকে) (?=\\S+(?: \\S+)? ?(?:ke|কে) )')
/** "Rafiqul ar or team ke bolo …": only he gets it, and hands it on */
const AND_TEAM = writtenSo(
  `^(${CALLED})(?: (?:o|ar|r|ebong)) (?:or|tar|onar|unar) team( ke (?:bol(?:o|en|un)|janao?n?)) (?=\\S+ \\S)`,
)
const AND_TEAM_IN_BANGLA = writtenSo(
  `^(${CALLED})(?: (?:ও|আর|এবং)) (?:ওর|তার|ওনার|উনার) টিম( ?কে (?:বল(?:ো|েন|ুন)|জানা(?:ও|ন))) (?=\\S+ \\S)`,
)
const LETTER_FIRST = writtenSo(`^(${LETTER}) (\\p{L}+(?: \\p{L}+)?) ?(?:ke|re)(?= )`)
const LETTER_FIRST_IN_BANGLA = writtenSo(
  `^(${LETTER_IN_BANGLA}) ([\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?) ?(?:কে|রে)(?= )`,
)
/** "Bolo Nusrat apa ke je …", "বলো নুসরাত আপাকে …" */
const TOLD_FIRST = writtenSo(
  `^(?:bol(?:o|en|un)|janao?n?) (?:to )?((?!ama)${CALLED}) ?ke (?:je |(?=(?:ami|amra|amar|amader|aj|kal)(?!\\p{L})))(?=\\S)`,
)
const TOLD_FIRST_IN_BANGLA = writtenSo(`^(?:বল(?:ো|েন|ুন)|জানা(?:ও|ন)) ((?!আমা)${CALLED}) ?কে (?:যে )(?=\\S)`)

/** "Sumi re koiyen", "সুমিরে কন": as people say it in many districts; by itself, "kon" is which. */
const SAID_AT_HOME =
  /^(\p{L}+(?: \p{L}+)?) ?re (?:koiy?en|koiy?o|koo|(?:koiya|bole|jan[aiy]+e?) d(?:ao|en)|bol(?:o|en)|janan|kon(?= je\b)) /iu
const SAID_AT_HOME_IN_BANGLA = writtenSo(
  '^([\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?) ?রে (?:কইয়েন|কইও|(?:কইয়া|বলে|জানিয়ে) দ(?:াও|েন)|বলো|বলেন|জানান|কন) ',
)

/** "Shob supervisor der bolo …": all of them, as without it */
const ALL_OF_THEM = writtenSo(
  '^(?:sh?ob|সব) (?=[\\p{L}\\p{M}]+ ?(?:der|দের)(?: ?(?:ke|কে))? (?:bol|jana|বল|জানা))',
)

const ALL = '(?:sh?obai ?ke|সবাই ?কে)'
const NOTICE = `${A}(?:notice|নোটিশ) ?(?:ta |টা )?(?:(?:likhe|diye|লিখে|দিয়ে) )?(?:${WRITE}|${WRITE_IN_BANGLA})${END}`
/** "Notun operatorder jonno ekta notice den …": as “… er sobaike notice den” */
const NOTICE_FOR = writtenSo(
  '^(?!(?:ama|apna|toma|ta|o|e|আমা|আপনা|তোমা|তা|ও|এ) ?(?:der|দের) )((?:[\\p{L}\\p{M}]+ ){0,2}?[\\p{L}\\p{M}]+?) ?(?:der|দের) (?:jonn?[eo]|জন্যে?) (?=(?:(?:ekta|akta|একটা|একটি) )?(?:notice|নোটিশ))',
)
/** Of “notun operatorder jonno ekta notice likho”, nobody knows yet what it says. */
const NOTICE_FOR_ALONE = writtenSo(
  `^(?:[\\p{L}\\p{M}]+ ){0,2}?[\\p{L}\\p{M}]+ ?(?:der|দের) (?:jonn?[eo]|জন্যে?) ${NOTICE}[\\s.!।]*$`,
)
/** "Notice den kalker chuti niye": what it says is still to be asked. */
const NOTICE_ABOUT = writtenSo(`^(?:${ALL} )?${NOTICE} ([^,:]{2,60}?) (?:niye|nie|নিয়ে)[\\s.!।]*$`)
/** What it says behind “je” or a colon is read with all other notices. */
const SAYS = '(?= (?!(?:je|যে) )[^:]*$)'
/** "Notice den production er sobaike …" */
const NOTICE_TO = writtenSo(`^${NOTICE} ((?:[^\\s,:]+ ){0,3}?${ALL})${SAYS}`)
/** "Sobaike notice den kal karkhana bondho" */
const NOTICE_FIRST = writtenSo(`^(?:${ALL} )?${NOTICE}${SAYS}`)
/** "Shonibar fire training, sewing er sobaike notice den" */
const NOTICE_TO_SOME = writtenSo(
  `((?:er|r|section|team|ের|এর|র|সেকশন|টিম) ${ALL}) (?:${NOTICE}|${A}(?:notice|নোটিশ) (?:diye|দিয়ে) (?:${TELL}|${TELL_IN_BANGLA}))[\\s.!।]*$`,
)

function everywhere(form: string) {
  return new RegExp(writtenSo(form), 'giu')
}
