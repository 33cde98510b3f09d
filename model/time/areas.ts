/*
 * Turns a spot into the name of a known area, and typed text into areas with coordinates, from a
 * table built into the code. The table is parsed once, when the module loads, into entries that
 * carry their search words. Looking up a spot takes the nearest entry within a limit; searching
 * scores the entries by the words typed and returns the best few. Both order by distance through
 * the same comparator, on a copy, because the table is shared and must keep its order.
 */
import { distanceMetres } from './judge-where'
import type { PlaceResult } from './places'
import type { Spot } from './where'

/** Areas people know by name, each with a point about in its middle; other names stand after a bar. */
export const AREAS: readonly Area[] = [
  ...areasOf(
    'Dhaka',
    `
    Uttara 23.8700 90.3960
    Diabari 23.8790 90.3600
    Turag 23.8910 90.3720
    Uttarkhan 23.8770 90.4390
    Dakshinkhan 23.8590 90.4250
    Airport 23.8513 90.4086
    Khilkhet 23.8306 90.4243
    Nikunja 23.8330 90.4160
    Purbachal 23.8360 90.4960
    Bashundhara R/A 23.8193 90.4526
    Baridhara 23.7999 90.4217
    Baridhara DOHS 23.8127 90.4137
    Vatara 23.7990 90.4380
    Gulshan 1 23.7806 90.4167
    Gulshan 2 23.7947 90.4143
    Banani 23.7937 90.4066
    Mohakhali 23.7778 90.4057
    Mohakhali DOHS 23.7833 90.3950
    Cantonment 23.8130 90.3960
    Badda 23.7805 90.4267
    Rampura 23.7612 90.4208
    Banasree 23.7620 90.4320
    Aftabnagar 23.7680 90.4390
    Tejgaon 23.7590 90.3926
    Tejgaon Industrial Area 23.7639 90.4019
    Farmgate 23.7577 90.3899
    Karwan Bazar | Kawran 23.7509 90.3935
    Panthapath 23.7510 90.3870
    Kalabagan 23.7479 90.3815
    Dhanmondi 23.7461 90.3742
    Mohammadpur 23.7658 90.3584
    Adabor 23.7714 90.3557
    Shyamoli 23.7746 90.3656
    Kallyanpur 23.7812 90.3614
    Gabtoli 23.7838 90.3442
    Agargaon 23.7777 90.3802
    Sher-e-Bangla Nagar 23.7669 90.3787
    Shewrapara 23.7903 90.3757
    Kazipara 23.7972 90.3728
    Kafrul 23.7900 90.3860
    Mirpur 1 23.7956 90.3537
    Mirpur 2 23.8050 90.3630
    Mirpur 10 23.8069 90.3687
    Mirpur 11 23.8190 90.3654
    Mirpur 12 | Pallabi 23.8270 90.3642
    Mirpur DOHS 23.8370 90.3700
    Moghbazar | Mogbazar 23.7489 90.4037
    Eskaton 23.7452 90.3995
    Malibagh 23.7495 90.4129
    Khilgaon 23.7510 90.4256
    Basabo 23.7416 90.4297
    Mugda 23.7316 90.4307
    Shantinagar 23.7390 90.4120
    Kakrail 23.7371 90.4075
    Ramna 23.7372 90.4015
    Shahbagh 23.7381 90.3958
    Segunbagicha 23.7339 90.4065
    Paltan 23.7336 90.4131
    Motijheel 23.7330 90.4172
    Gulistan 23.7250 90.4118
    New Market 23.7333 90.3846
    Azimpur 23.7273 90.3846
    Lalbagh 23.7189 90.3881
    Hazaribagh 23.7340 90.3690
    Kamrangirchar 23.7170 90.3720
    Chawkbazar 23.7170 90.3960
    Bangshal 23.7180 90.4050
    Sadarghat 23.7080 90.4070
    Sutrapur 23.7090 90.4170
    Wari 23.7170 90.4170
    Gendaria 23.7020 90.4250
    Sayedabad 23.7163 90.4254
    Jatrabari 23.7104 90.4349
    Shyampur 23.6860 90.4420
    Matuail 23.7130 90.4660
    Demra 23.7210 90.4970
    Keraniganj 23.6980 90.3460
    Savar 23.8583 90.2667
    Hemayetpur 23.7930 90.2720
    Ashulia 23.8980 90.3260
    Dhamrai 23.9150 90.2120`,
  ),
  ...areasOf(
    'Gazipur',
    `
    Tongi 23.8915 90.4023
    Board Bazar 23.9480 90.3810
    Gazipur Chowrasta 23.9900 90.3820
    Konabari 24.0090 90.3220
    Kaliakair 24.0740 90.2150
    Sreepur 24.1980 90.4750`,
  ),
  ...areasOf(
    'Narayanganj',
    `
    Fatullah 23.6400 90.4820
    Siddhirganj 23.6850 90.5080
    Rupganj 23.7853 90.5230
    Sonargaon 23.6475 90.5980
    Araihazar 23.7910 90.6560`,
  ),
  ...areasOf(
    'Chattogram',
    `
    Agrabad 22.3240 91.8120
    GEC Circle 22.3590 91.8214
    Khulshi 22.3620 91.8060
    Halishahar 22.3310 91.7790
    Pahartali 22.3570 91.7830
    Chattogram EPZ | CEPZ 22.2900 91.7790
    Patenga 22.2380 91.7910
    Bahaddarhat 22.3690 91.8440
    Bayezid 22.3890 91.8180
    Hathazari 22.5050 91.8080
    Patiya 22.2950 91.9790
    Sitakunda 22.6190 91.6610`,
  ),
  ...areasOf(
    'Bangladesh',
    `
    Bagerhat 22.6516 89.7859
    Bandarban 22.1953 92.2184
    Barguna 22.1591 90.1262
    Barishal | Barisal 22.7010 90.3535
    Bhola 22.6859 90.6482
    Bogura | Bogra 24.8465 89.3773
    Brahmanbaria 23.9571 91.1119
    Chandpur 23.2333 90.6713
    Chapainawabganj 24.5965 88.2776
    Chattogram | Chittagong 22.3351 91.8349
    Chuadanga 23.6402 88.8418
    Cox's Bazar 21.4395 92.0077
    Cumilla | Comilla 23.4607 91.1809
    Dhaka 23.7637 90.3963
    Dinajpur 25.6217 88.6355
    Faridpur 23.6071 89.8429
    Feni 23.0159 91.3976
    Gaibandha 25.3288 89.5281
    Gazipur 23.9999 90.4203
    Gopalganj 23.0051 89.8266
    Habiganj 24.3745 91.4155
    Jamalpur 24.9375 89.9378
    Jashore | Jessore 23.1664 89.2082
    Jhalokathi 22.6406 90.1987
    Jhenaidah 23.5448 89.1539
    Joypurhat 25.0968 89.0227
    Khagrachhari 23.1193 91.9847
    Khulna 22.8158 89.5687
    Kishoreganj 24.4449 90.7766
    Kurigram 25.8054 89.6362
    Kushtia 23.9013 89.1206
    Lakshmipur 22.9425 90.8412
    Lalmonirhat 25.9165 89.4432
    Madaripur 23.1641 90.1897
    Magura 23.4873 89.4200
    Manikganj 23.8644 90.0047
    Meherpur 23.7622 88.6318
    Moulvibazar 24.4829 91.7774
    Munshiganj 23.5422 90.5305
    Mymensingh 24.7471 90.4203
    Naogaon 24.8055 88.9479
    Narail 23.1725 89.5126
    Narayanganj 23.6238 90.5000
    Narsingdi 23.9229 90.7177
    Natore 24.4112 88.9818
    Netrokona 24.8835 90.7279
    Nilphamari 25.9318 88.8560
    Noakhali | Maijdee 22.8724 91.0973
    Pabna 24.0064 89.2372
    Panchagarh 26.3411 88.5542
    Patuakhali 22.3596 90.3299
    Pirojpur 22.5791 89.9759
    Rajbari 23.7574 89.6445
    Rajshahi 24.3745 88.6042
    Rangamati 22.6533 92.1753
    Rangpur 25.7439 89.2752
    Satkhira 22.7185 89.0705
    Shariatpur 23.2060 90.3478
    Sherpur 25.0205 90.0153
    Sirajganj 24.4534 89.7007
    Sreemangal 24.3065 91.7296
    Sunamganj 25.0658 91.3950
    Sylhet 24.8949 91.8687
    Tangail 24.2513 89.9167
    Thakurgaon 26.0337 88.4617`,
  ),
]

/**
 * The search words stay inside: searchAreas returns its results without them.
 */
interface Area extends PlaceResult {
  /** what it is found by, in lower case */
  words: string[]
}

/**
 * Reads one area per row: names, latitude, longitude, parted by single spaces. This and wordsOf
 * run while AREAS is being built above, which works because function declarations are hoisted; as
 * constants down here they would not be ready yet.
 */
function areasOf(sub: string, table: string): Area[] {
  return table
    .trim()
    .split(/\n\s*/)
    .map(line => {
      // The names take all they can and the last two numbers are the coordinates, so "Gulshan 1
      // 23.7806 90.4167" keeps its 1 in the name. Signs aren't matched, so coordinates must be
      // positive. A row that doesn't fit raises no error but gets an empty label and NaN for its
      // place.
      const [, names = '', lat, lng] = /^(.+) ([\d.]+) ([\d.]+)$/.exec(line) ?? []
      // The first name is the one shown; those after a bar serve the search alone.
      const [label = ''] = names.split(' | ')
      // The sub is searchable too: "Karwan Bazar | Kawran" is found by karwan, bazar, kawran and
      // dhaka.
      return { label, sub, lat: Number(lat), lng: Number(lng), words: wordsOf(`${names} ${sub}`) }
    })
}

/**
 * Splits table and typed text alike, which the comparison by prefix relies on. The apostrophe
 * belongs to a word, so "Cox's" stays whole, while "R/A" becomes r and a. Text without letters or
 * digits gives an empty list.
 */
function wordsOf(text: string): string[] {
  return text.toLowerCase().match(/[\p{L}\p{N}']+/gu) ?? []
}

/**
 * In the metres of distanceMetres; a spot exactly this far away still gets the name.
 */
const FARTHEST = 20_000
/**
 * Applied after sorting by score, so it is the weakest matches that fall away.
 */
const MOST_FOUND = 8

/** What the area around a spot is called; empty far from every one we know. */
export function areaAt(spot: Spot) {
  // Sorting works in place, hence the copy of AREAS.
  const [nearest] = [...AREAS].sort(nearestTo(spot))
  return nearest && distanceMetres(spot, nearest) <= FARTHEST ? nearest.label : ''
}

/** Areas that an address names. Roads and houses aren't known here, so one word of it is enough. */
export function searchAreas(text: string, near: Spot | null): PlaceResult[] {
  // Typed parts match the beginning of a word and those of up to two letters score nothing.
  // "Gulshan 2" gives the area Gulshan 2 a total of 1 + 0.4, plus 1 for its label, so 2.4; Gulshan
  // 1 gets 1.
  const typed = wordsOf(text)
  // Compares the whole text with the start of the label. This lets "ut" find Uttara although two
  // letters score nothing, and puts the Dhaka entry before the areas that merely lie in Dhaka.
  // Empty text begins every label, so it brings up the first areas of the list, or the nearest
  // ones if a spot is given.
  const isNamed = (area: Area) => area.label.toLowerCase().startsWith(text.toLowerCase().trim())
  // Distance is sorted first because the later sort by score is stable: equal scores stay nearest
  // first, or in the order of the table without a spot. In that case AREAS itself is passed on,
  // but map makes a new array before anything is sorted.
  return (near ? [...AREAS].sort(nearestTo(near)) : AREAS)
    .map(area => ({ area, score: scoreOf(area, typed) + (isNamed(area) ? 1 : 0) }))
    .filter(({ score }) => score >= 1)
    .sort((a, b) => b.score - a.score)
    .slice(0, MOST_FOUND)
    .map(({ area: { label, sub, lat, lng } }) => ({ label, sub, lat, lng }))
}

/** A number tells "Gulshan 2" from "Gulshan 1", but names no area by itself. */
const scoreOf = ({ words }: Area, typed: string[]) =>
  typed
    .filter(part => words.some(word => word.startsWith(part)))
    .reduce((sum, part) => sum + (/^\d+$/.test(part) ? 0.4 : part.length > 2 ? 1 : 0), 0)

/**
 * Negative when a is nearer, so the nearest comes first. Distances are worked out anew for each
 * comparison, which a table of this size bears.
 */
const nearestTo = (spot: Spot) => (a: Spot, b: Spot) => distanceMetres(spot, a) - distanceMetres(spot, b)
