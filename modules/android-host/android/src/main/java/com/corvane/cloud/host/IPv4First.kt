package com.corvane.cloud.host

import java.net.Inet6Address
import okhttp3.Dns

/**
 * OkHttp tries a host's addresses one after the other, and some networks announce IPv6 but lose its packets.
 * By the time it turned to the next address the app would have given up.
 */
internal object IPv4First : Dns {
  override fun lookup(hostname: String) = Dns.SYSTEM.lookup(hostname).sortedBy { it is Inet6Address }
}
