import { buildAddress, type Parameters } from '@/runtime/address'

/** The query of an address, with its "?"; it is written encoded. */
export const getUrlParam = (parameters: Parameters) => buildAddress('', parameters)
