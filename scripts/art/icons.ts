// Draws the app icons into client/public/icons: npx tsx scripts/art/icons.ts
import sharp from 'sharp'
import { MARK_PIECES } from '../../client/ui/brand/brand-shapes'

// Phones cut their own corners, and a maskable icon must keep its mark within the middle four fifths.
await draw('icon-192', 192, { corner: 0.22, mark: 0.64 })
await draw('icon-512', 512, { corner: 0.22, mark: 0.64 })
await draw('maskable-512', 512, { corner: 0, mark: 0.54 })
await draw('apple-touch-icon', 180, { corner: 0, mark: 0.6 })

async function draw(name: string, size: number, { corner, mark }: { corner: number; mark: number }) {
  const place = `translate(${500 - 430 * mark} ${500 - 500 * mark}) scale(${mark})`
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1000 1000" width="${size}" height="${size}">
    <rect width="1000" height="1000" rx="${corner * 1000}" fill="#7238da"/>
    <path transform="${place}" d="${MARK_PIECES.join('')}" fill="#fff"/>
  </svg>`
  await sharp(Buffer.from(svg)).png({ palette: true, colours: 64 }).toFile(`client/public/icons/${name}.png`)
}
