/** "Of them", "oder moddhe", "oder keu", "এগুলোর মধ্যে": of what was just told. In "production er modhe" it is what they name. */
export const OF_THEM = new RegExp(
  '\\b(?:of|among|from) (?:them|these|those)\\b|(?<!\\S)(?:(?:e|o|ta)der|(?:[eo]|she)i?gul[aoi] ?r|(?<=^(?:(?:ar|আর) )?)(?:e?r|এর)|এদের|ওদের|তাদের|(?:এ|ও|সে)ই?গুল[োাি]র) (?:mod[dh]*h?[ey]|majh?e|মধ্যে|মাঝে)(?!\\S)|(?<!\\S)(?:(?:e|o|ta)der|এদের|ওদের|তাদের)(?= (?:keu|কেউ)(?!\\S))'.normalize(
    'NFKC',
  ),
  'iu',
)
