/** How people call a stage that a lead gets to by its calls, also where no stage is called so here. */
export const STAGE_SAID =
  '(?:reached|contacted|connected|qualified|interested|negotiation|রিচড|রিচ্‌ড|কোয়ালিফাইড)'
