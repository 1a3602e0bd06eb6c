import fastify from 'fastify'
import { media } from './areas/chat/routes/media'
import { pictures } from './pictures'

const svgs = (kind: string, names: string) => names.split(' ').map(name => `${kind}/${name}.svg`)

/** What the client names by itself below `settings.pictureHost`. The build writes these files into dist. */
const appPictures = [
  'logo.svg',
  ...svgs('avatar', 'buyer shop staff'),
  ...svgs('icon', 'strawberry'),
  ...svgs('banner', 'app digital fruit home service summer'),
  ...svgs('goods', 'cup-1-5 dress-4-5 flower-3-5 plant-6-5 teapot-2-5'),
  ...svgs('poster', 'browser-hint business-licence friend-logo newcomer recommendation telecom-licence'),

  // The samples of the chat hall and the tax centre.
  ...svgs('avatar', 'face-1 face-2 face-3 face-5'),
  ...svgs('goods', 'apple-3'),
  ...['voice/6.wav', 'voice/15.wav'],

  // The clinic.
  ...svgs('avatar', 'face-12 face-13 face-14 face-16 face-17 face-19'),
  ...svgs('banner', 'checkup consultation medicine nursing'),
  ...svgs('goods', 'apple-4 babybottle-2 cream-1 lamp-2 pillow-1 tea-3'),
  ...svgs('icon', 'babybottle bear cream dumbbell flower jar medicine scissors'),
].map(name => `pictures/${name}`)

/** They are drawn by the mall's own routes, so that each drawing exists once. */
export function drawAppPictures() {
  const app = fastify()
  for (const routes of [pictures, media]) app.register(async part => routes(part), { prefix: '/pictures' })
  return Promise.all(
    appPictures.map(async fileName => {
      const { statusCode, rawPayload } = await app.inject(`/${fileName}`)
      if (statusCode !== 200) throw new Error(`The mall draws no ${fileName}`)
      return { fileName, source: rawPayload }
    }),
  )
}
