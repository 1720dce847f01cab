/*
 * Answers the logged-in shopper's requests for their record, accounts and newcomer status from the
 * request's world, and adds a service entry and a dictionary.
 */
import type { Service } from '../decoration/services'
import type { Dictionaries } from '../dictionaries'
import type { Routes } from '../routes'
import { identityOf } from '../account/identity'
import { transactionTypes } from '../account/kinds'
import { shopperOf } from '../account/shopper'
import { accountsOf } from '../account/wallet'
import { toPage } from '../decoration/links'
import { isNewcomer } from '../world'

/** The logged-in shopper: their record and their accounts. */
export const routes: Routes = {
  'POST customer/api/info': ({ world }) => {
    // The rest pattern drops both passwords; a secret field added to the record must be named here
    // too.
    const { password: _, payPassword: __, ...record } = shopperOf(world)
    return { ...record, isAuth: identityOf(world).status }
  },
  'GET customer/api/account': ({ world }) => ({ data: accountsOf(world) }),
  'GET customer/api/newStatus': ({ world }) => ({ data: { newUser: isNewcomer(world), newStore: false } }),
}

export const services: Service[] = [{ group: 'account', text: '信用值', icon: 'safety-certificate-line', link: toPage('/pages/tools/credit/index') }]

/**
 * Each value is the labels' position in transactionTypes, from 0, so reordering the kinds
 * renumbers them.
 */
export const dictionaries: Dictionaries = {
  h_transaction_type: Object.values(transactionTypes).map((labels, value) => ({ value, ...labels })),
}
