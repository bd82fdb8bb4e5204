#include "network/TakenBytes.h"

#include <cstddef>

// This source stands apart from everything else: the header and that of the sockets' library declare the same names.
#include <linux/tcp.h>
#include <netinet/in.h>
#include <sys/socket.h>

namespace Network {

uint64_t TakenBytes(int socket)
{
    tcp_info info{};
    socklen_t size = sizeof(info);
    if (getsockopt(socket, IPPROTO_TCP, TCP_INFO, &info, &size) != 0)
        return 0;
    return size >= offsetof(tcp_info, tcpi_bytes_acked) + sizeof(info.tcpi_bytes_acked) ? info.tcpi_bytes_acked : 0;
}

} // namespace Network
