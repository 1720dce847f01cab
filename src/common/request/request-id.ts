let id = ''

/**
 * Has the requests that `start` makes carry an id: networks and browsers repeat a request when its connection is cut, and
 * a server can tell by it. Those that `start` makes after a wait carry none.
 */
export function withRequestId<Result>(requestId: string, start: () => Result) {
  id = requestId
  try {
    return start()
  }
  finally {
    id = ''
  }
}

export const addRequestId = <Data>(data: Data) => id && typeof data !== 'string' ? { ...data, requestId: id } : data
