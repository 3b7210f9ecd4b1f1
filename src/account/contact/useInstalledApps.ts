import { useEffect, useState } from 'react'

import { Configure } from '@/framework/config'
import { log } from '@/framework/util/log'
import { URLUtil } from '@/links'

const isInstalled = (packageName: string, url: string) =>
  URLUtil.isAppInstalled(packageName, url).catch(() => {
    log.debug('could not look for', packageName)
    return false
  })

/** Whether she has the applications in which the makers can be reached. False until the phone has answered. */
export function useInstalledApps() {
  const [weiboInstalled, setWeiboInstalled] = useState(false)
  const [xhsInstalled, setXhsInstalled] = useState(false)

  useEffect(() => {
    void isInstalled('com.sina.weibo', Configure.URL_WEIBO_USER)
      .then((found) => found || isInstalled('com.weico.international', Configure.URL_WEIBO_INTERNATIONAL))
      .then(setWeiboInstalled)
    void isInstalled('com.xingin.xhs', Configure.URL_XHS_USER).then(setXhsInstalled)
  }, [])

  return { weiboInstalled, xhsInstalled }
}
