import type { Submission } from '../catalogue/forms'
import type { Routes } from '../routes'
import { forms as allForms, submitForm } from '../catalogue/forms'
import { productAsked } from '../catalogue/products'
import { guest } from '../routes'

/** Forms that the buyer of a goods fills in. */
export const routes: Routes = {
  'GET customer/api/form/get': guest(({ data }) => ({ data: allForms[productAsked(data.proId).form ?? ''] })),
  'POST customer/api/form/sub': ({ world, data }) => ({ data: JSON.stringify(submitForm(world, data as Submission)) }),
}
