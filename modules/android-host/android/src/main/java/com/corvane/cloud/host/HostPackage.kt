package com.corvane.cloud.host

import android.app.Activity
import android.app.Application
import android.content.Context
import android.content.Intent
import android.os.Bundle
import com.facebook.react.ReactActivity
import com.facebook.react.modules.network.NetworkingModule
import expo.modules.core.interfaces.ApplicationLifecycleListener
import expo.modules.core.interfaces.Package
import expo.modules.core.interfaces.ReactActivityLifecycleListener
import java.util.concurrent.TimeUnit

/** What the app needs from Android before its JavaScript runs. */
class HostPackage : Package {
  override fun createApplicationLifecycleListeners(
    context: Context
  ): List<ApplicationLifecycleListener> = listOf(Host())

  override fun createReactActivityLifecycleListeners(
    activityContext: Context
  ): List<ReactActivityLifecycleListener> = listOf(NewestLink(activityContext as Activity))
}

private class Host : ApplicationLifecycleListener {
  override fun onCreate(application: Application) {
    // React Native sets no time limits, so every request would go on taking a connection that died
    // in silence. More frequent pings break off uploads on slow lines.
    NetworkingModule.setCustomClientBuilder { it.pingInterval(20, TimeUnit.SECONDS) }
    application.registerActivityLifecycleCallbacks(LinksOpenOnce())
  }
}

/**
 * For a link to an app that it has ended, Android starts that with the intent of its last start, and
 * only then hands over the link's. React Native can't hear of it yet, and reads the activity's intent later.
 */
private class NewestLink(private val activity: Activity) : ReactActivityLifecycleListener {
  override fun onNewIntent(intent: Intent): Boolean {
    activity.intent = intent
    return false
  }
}

/** Android starts an activity anew with the link that once opened it. */
private class LinksOpenOnce : Application.ActivityLifecycleCallbacks {
  override fun onActivityPreCreated(activity: Activity, savedInstanceState: Bundle?) {
    if (activity !is ReactActivity) return
    val isFromRecents = activity.intent.flags and Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY != 0
    if (savedInstanceState != null || isFromRecents) activity.intent.data = null
  }

  override fun onActivityCreated(activity: Activity, savedInstanceState: Bundle?) = Unit
  override fun onActivityStarted(activity: Activity) = Unit
  override fun onActivityResumed(activity: Activity) = Unit
  override fun onActivityPaused(activity: Activity) = Unit
  override fun onActivityStopped(activity: Activity) = Unit
  override fun onActivitySaveInstanceState(activity: Activity, outState: Bundle) = Unit
  override fun onActivityDestroyed(activity: Activity) = Unit
}
