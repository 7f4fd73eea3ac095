/*
 * Serves fixed version manifests and small HTML pages to everyone, for a current and a grey
 * channel. Android and iOS share one manifest per channel.
 */
import { File, type Area } from '../area.ts'

/** The update server. Each channel has a directory of its own. */
const manifest = (version: string, details: string[]) => () =>
  new File(
    'application/json',
    JSON.stringify({ versions: [{ version, details }], type: 'wgt', forceUpdate: false }),
  )

/**
 * The appstore.html page of each channel repeats its version as plain text, so both places have to
 * change together.
 */
const current = manifest('2.4.9', ['首次发布'])
const grey = manifest('2.5.0', ['新版首页', '修复已知问题'])

export const updates: Area = {
  everyone: {
    'GET /update/app/android/versions.json': current,
    'GET /update/app/ios/versions.json': current,
    'GET /update/appgrey/android/versions.json': grey,
    'GET /update/appgrey/ios/versions.json': grey,
    'GET /update/app/appstore.html': () =>
      new File('text/html', '<!doctype html><title>Travel</title><p>2.4.9</p>'),
    'GET /update/appgrey/appstore.html': () =>
      new File('text/html', '<!doctype html><title>Travel</title><p>2.5.0</p>'),
  },
}
