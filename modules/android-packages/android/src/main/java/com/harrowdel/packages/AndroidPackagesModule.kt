package com.harrowdel.packages

import android.content.Context
import android.content.Intent
import android.net.Uri
import android.os.Build
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.functions.Queues
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

/**
 * No package of Expo hands a link to one chosen application, names the store that installed this one, or keeps its screen
 * out of the list of recent ones.
 */
class AndroidPackagesModule : Module() {
  private val context: Context
    get() = appContext.reactContext ?: throw Exceptions.ReactContextLost()

  override fun definition() = ModuleDefinition {
    Name("AndroidPackages")

    AsyncFunction("isInstalled") { packageName: String ->
      context.packageManager.getLaunchIntentForPackage(packageName) != null
    }

    AsyncFunction("open") { packageName: String, url: String? ->
      val intent =
        if (url == null) context.packageManager.getLaunchIntentForPackage(packageName)
        else Intent(Intent.ACTION_VIEW, Uri.parse(url)).setPackage(packageName)
      context.startActivity(requireNotNull(intent) { "not installed" }.addFlags(Intent.FLAG_ACTIVITY_NEW_TASK))
    }

    AsyncFunction<String?>("getInstaller") {
      if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.R) {
        context.packageManager.getInstallSourceInfo(context.packageName).installingPackageName
      } else {
        @Suppress("DEPRECATION")
        context.packageManager.getInstallerPackageName(context.packageName)
      }
    }

    AsyncFunction("hideRecentPicture") { isHidden: Boolean ->
      // Before, only a flag could do it that also forbids her own screenshots.
      if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.TIRAMISU) {
        appContext.throwingActivity.setRecentsScreenshotEnabled(!isHidden)
      }
    }.runOnQueue(Queues.MAIN)
  }
}
