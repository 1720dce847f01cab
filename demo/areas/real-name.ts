import type { Routes } from '../routes'
import { identityOf, providerOf } from '../account/identity'

/** Identity verification. */
export const routes: Routes = {
  'GET customer/api/realName/info': ({ world }) => ({ data: identityOf(world) }),
  'GET system/api/basics/ocr/switch': ({ world }) => ({ data: { data: providerOf(world).isOn ? '1' : '0' } }),
  /** The owner's switch, for tests. */
  'POST system/api/demo/ocr/switch': ({ world, data }) => Object.assign(providerOf(world), { isOn: !!data.isOn }),
}
