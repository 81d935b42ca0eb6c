package com.corvane.cloud.host

import android.app.Activity
import android.app.Application
import android.content.Intent
import android.os.Bundle
import com.facebook.react.ReactActivity
import expo.modules.core.interfaces.ReactActivityLifecycleListener

/** Android ends the app's activity as it likes, and starts another in its place. */
internal class ActivityRestarts : Application.ActivityLifecycleCallbacks {
  /** The new one gets the link that once opened the app, and would open it again. */
  override fun onActivityPreCreated(activity: Activity, savedInstanceState: Bundle?) {
    if (activity !is ReactActivity) return
    val isFromRecents = activity.intent.flags and Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY != 0
    if (savedInstanceState != null || isFromRecents) activity.intent.data = null
  }

  /**
   * Expo tells React Native of the end only after the new one has begun. Its pickers would stay with the
   * old one, and none would open any more (its issue 50386). And the old screens, ending last, would take
   * the navigator's ref from the new ones: no pressed notification would open anything.
   */
  override fun onActivityDestroyed(activity: Activity) {
    if (activity !is ReactActivity) return
    activity.reactDelegate?.onHostDestroy()
  }

  override fun onActivityStarted(activity: Activity) {
    if (activity !is ReactActivity) return
    KeptConnections.returned()
    activity.stopService(Intent(activity, TimeToFinish::class.java))
  }

  override fun onActivityStopped(activity: Activity) {
    if (activity !is ReactActivity) return
    KeptConnections.left()
    // For a minute from here on an app may still start one, unless its user restricts what it does unseen.
    runCatching { activity.startService(Intent(activity, TimeToFinish::class.java)) }
  }

  override fun onActivityCreated(activity: Activity, savedInstanceState: Bundle?) = Unit
  override fun onActivityResumed(activity: Activity) = Unit
  override fun onActivityPaused(activity: Activity) = Unit
  override fun onActivitySaveInstanceState(activity: Activity, outState: Bundle) = Unit
}

/**
 * For a link to an app that it has ended, Android starts that with the intent of its last start, and
 * only then hands over the link's. React Native can't hear of it yet, and reads the activity's intent later.
 */
internal class NewestLink(private val activity: Activity) : ReactActivityLifecycleListener {
  override fun onNewIntent(intent: Intent): Boolean {
    activity.intent = intent
    return false
  }
}
