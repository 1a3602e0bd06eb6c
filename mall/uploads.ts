import multipart, { type MultipartFile } from '@fastify/multipart'
import files from '@fastify/static'
import type { FastifyError, FastifyInstance, FastifyRequest } from 'fastify'
import { randomBytes } from 'node:crypto'
import { extname } from 'node:path'
import { type Credentials, signUpload, validSeconds } from '../src/common/uploadPolicy'
import { originOf, text } from './input'
import type { Mall } from './mall'
import { Refusal, refusalFrom } from './replies'

const shownInPlace = /\.(png|jpe?g|gif|webp|bmp|mp4|webm|mov|mp3|m4a|aac|wav|ogg)$/i

const fieldOf = (file: MultipartFile, name: string) => {
  const field = file.fields[name]
  return field && 'value' in field ? text(field.value) : ''
}

async function fileOf(request: FastifyRequest) {
  // A form that breaks off or isn't one is all that can go wrong here.
  const file = await request.file().catch(() => undefined)
  if (!file) throw new Refusal('没有文件')
  return file
}

/** The object store and the image host, and the files that they have taken. */
export async function uploads(app: FastifyInstance, { files: store, sessions, now }: Mall) {
  const issued = new Map<string, Credentials>()
  app.register(multipart, { limits: { files: 1, fileSize: 100 * 1024 * 1024 } })

  app.post('/api/ci/ci', async () => {
    const [TmpSecretId, TmpSecretKey, Token] = [12, 16, 24].map(size => randomBytes(size).toString('hex'))
    issued.set(TmpSecretId, { TmpSecretId, TmpSecretKey, Token })
    return { Credentials: { TmpSecretId, TmpSecretKey, Token } }
  })

  /** A form is right when signing the same upload at the same moment gives the same form. */
  function isSigned(file: MultipartFile) {
    const credentials = issued.get(fieldOf(file, 'q-ak'))
    const [start, end] = fieldOf(file, 'q-key-time').split(';').map(Number)
    const seconds = now() / 1000
    if (!credentials || !(start <= seconds && seconds < end)) return false
    const signed = signUpload(credentials, fieldOf(file, 'key'), (end - validSeconds) * 1000)
    return (
      fieldOf(file, 'q-key-time') === signed.qKeyTime &&
      fieldOf(file, 'policy') === signed.policy &&
      fieldOf(file, 'q-signature') === signed.qSignature &&
      fieldOf(file, 'x-cos-security-token') === signed.securityToken
    )
  }

  app.post('/uploads', async (request, reply) => {
    const file = await fileOf(request)
    if (!isSigned(file)) throw new Refusal('AccessDenied')
    await store.save(fieldOf(file, 'key'), file, sessions.ofCookie(request))
    return reply.send('')
  })

  app.post('/api/upload', async request => {
    const file = await fileOf(request)
    const folder = fieldOf(file, 'path') || 'images'
    const key = `${folder}/${randomBytes(16).toString('hex')}${extname(file.filename)}`
    await store.save(key, file, sessions.ofCookie(request))
    return { state: 'success', url: `${originOf(request)}/uploads/${key}` }
  })

  app.register(files, {
    root: store.folder,
    prefix: '/uploads/',
    decorateReply: false,
    index: false,
    setHeaders: (reply, path) => {
      reply.header('x-content-type-options', 'nosniff')
      if (!shownInPlace.test(path)) reply.header('content-disposition', 'attachment')
    },
  })

  app.setErrorHandler((error: FastifyError, request, reply) => {
    const refusal = refusalFrom(error)
    if (!refusal) request.log.error(error)
    return reply.code(refusal ? 403 : 500).send({ state: 'fail', url: '' })
  })
  app.addHook('onClose', async () => store.close())
}
