package com.corvane.cloud.host

import android.app.Activity
import android.os.Build
import android.os.Bundle
import android.view.View
import android.view.WindowInsetsController.APPEARANCE_LIGHT_NAVIGATION_BARS
import expo.modules.core.interfaces.ReactActivityLifecycleListener

/**
 * expo-navigation-bar sets a flag of the window's root view, for dark or light buttons. Android 12 to 14
 * heed only `setSystemBarsAppearance` once React Native's `StatusBar` has called that, so it's told the same.
 */
internal class NavigationBarLook : ReactActivityLifecycleListener {
  @Suppress("DEPRECATION")
  override fun onCreate(activity: Activity, savedInstanceState: Bundle?) {
    if (Build.VERSION.SDK_INT !in Build.VERSION_CODES.S..Build.VERSION_CODES.UPSIDE_DOWN_CAKE) return
    val root = activity.window.decorView
    // The flag has no listener. Each change of it is followed by a frame.
    root.viewTreeObserver.addOnPreDrawListener {
      val isLight = root.systemUiVisibility and View.SYSTEM_UI_FLAG_LIGHT_NAVIGATION_BAR != 0
      val look = if (isLight) APPEARANCE_LIGHT_NAVIGATION_BARS else 0
      root.windowInsetsController?.run {
        // Android 12 draws a frame after each call, also after one that changes nothing.
        if (systemBarsAppearance and APPEARANCE_LIGHT_NAVIGATION_BARS != look) {
          setSystemBarsAppearance(look, APPEARANCE_LIGHT_NAVIGATION_BARS)
        }
      }
      true
    }
  }
}
