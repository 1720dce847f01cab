import { walkOnPhone } from './phone'

walkOnPhone('null for lists')
walkOnPhone('null for the lists of rows')
