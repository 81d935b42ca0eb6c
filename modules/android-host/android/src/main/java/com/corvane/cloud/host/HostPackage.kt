package com.corvane.cloud.host

import android.app.Activity
import android.app.Application
import android.content.Context
import com.facebook.react.modules.network.NetworkingModule
import com.facebook.react.modules.network.OkHttpClientProvider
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
  ): List<ReactActivityLifecycleListener> =
    listOf(NewestLink(activityContext as Activity), NavigationBarLook())
}

private class Host : ApplicationLifecycleListener {
  override fun onCreate(application: Application) {
    // Makes all clients of the app. None has a cache, as they would write into the same folder.
    OkHttpClientProvider.setOkHttpClientFactory {
      OkHttpClientProvider.createClientBuilder()
        .connectTimeout(10, TimeUnit.SECONDS)
        .dns(IPv4First)
        .connectionPool(KeptConnections.lasting)
        .build()
    }
    // React Native sets no time limits, so every request would go on taking a connection that died
    // in silence. More frequent pings break off uploads on slow lines.
    NetworkingModule.setCustomClientBuilder {
      it.pingInterval(20, TimeUnit.SECONDS)
        .connectionPool(KeptConnections.current)
        .addInterceptor(NoLateWrites())
    }
    application.registerActivityLifecycleCallbacks(ActivityRestarts())
  }
}
